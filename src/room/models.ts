// Every model of what the shops sell for growing and smoking, built from code. Metres; the origin is the middle of
// the footprint at its lowest point, the front faces +z. Each call gives a new group whose geometry is the caller's;
// materials and textures are shared: never change or dispose them.
export { conesModel, lighterModel, papersModel, trayModel } from './models/accessories';
export { seedPack, soilBag } from './models/bags';
export { nutrientBottle, sprayBottle } from './models/bottles';
export { productBox, tentPic } from './models/boxes';
export { decoModel } from './models/decos';
export { gadgetModel } from './models/gadgets';
export { ITEM_IDS, itemModel } from './models/goods';
export { M } from './models/kit';
export { LAMP_SZ, lampDetail, lampModel, lampPanelMap, ledDots } from './models/lamps';
export { potModel, potSize } from './models/pots';
export { roundBox } from './models/shapes';
