// npm start: installs what is missing, builds the game and serves it. With --dev: serves it as it is being written.
import { ready, stop } from './ready.mjs';

ready();
const { build, createServer, preview } = await import('vite');

const dev = process.argv.includes('--dev');
const port = Number(process.env.PORT ?? (dev ? 5173 : 4173));
if (!Number.isInteger(port) || port < 1 || port > 65535)
  stop(`PORT must be a number from 1 to 65535, not "${process.env.PORT}".`);
const where = { port, strictPort: true, host: process.env.HOST ?? 'localhost' };

try {
  if (dev) {
    const server = await createServer({ server: where });
    await server.listen();
    server.printUrls();
  } else {
    await build({ logLevel: 'warn' });
    const server = await preview({ preview: where });
    console.log('The game is served at:');
    server.printUrls();
  }
} catch (e) {
  if (/already in use|EADDRINUSE/.test(String(e)))
    stop(`Port ${port} is taken. Choose another one: PORT=${port + 1} npm ${dev ? 'run dev' : 'start'}`);
  stop(e instanceof Error ? e.message : String(e));
}
