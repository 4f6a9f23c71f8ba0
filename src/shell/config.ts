// Settings without a value here. While the address is empty, neither link to the Android app shows.
/** The Android app's download page. */
export const APK_PAGE: string = '';
/** The host that serves the page inside the app. */
export const APP_HOST: string = '';

/** Name of the object that the app's web view puts into the page. */
export const APP_BRIDGE: string = '';

/** The game runs inside the installed app. */
export const IN_APP =
  typeof window !== 'undefined' &&
  ((APP_BRIDGE !== '' && APP_BRIDGE in window) || (APP_HOST !== '' && location.hostname === APP_HOST));
