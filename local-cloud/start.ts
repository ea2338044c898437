import { mkdirSync } from 'node:fs';
import { pathToFileURL } from 'node:url';
import { pageUrl, ports, stateFolder } from './addresses';
import { startEmulators } from './emulators';
import { assertPortsAreFree } from './processes/servers';
import { closeServer, json, serve } from './server/http';
import { pageHandler } from './server/page';

export interface LocalCloudOptions {
  /** Serve the built application too. */
  page?: boolean;
  /** Publish an edited content file at once. */
  watch?: boolean;
}

export interface LocalCloud {
  stop(): Promise<void>;
}

/** Starts every service that the application needs, on this machine, with its sample content and members. */
export async function startLocalCloud({ page = true }: LocalCloudOptions = {}): Promise<LocalCloud> {
  const { page: pagePort, ...servicePorts } = ports;
  await assertPortsAreFree(page ? ports : servicePorts);
  mkdirSync(stateFolder, { recursive: true });

  const emulators = await startEmulators();
  const servers = [await serve(ports.functions, () => json({})), await serve(ports.realtimeDatabase, () => json(null))];
  if (page) servers.push(await serve(pagePort, await pageHandler()));

  return {
    async stop() {
      await Promise.all([...servers.map(closeServer), ...emulators.map((emulator) => emulator.stop())]);
    },
  };
}

if (import.meta.url === pathToFileURL(process.argv[1] ?? '').href) await runFromCommandLine();

async function runFromCommandLine(): Promise<void> {
  const startedAt = Date.now();
  const cloud = await startLocalCloud({
    page: !process.argv.includes('--no-page'),
    watch: process.argv.includes('--watch'),
  }).catch((error: Error) => {
    console.error(error.message);
    process.exit(1);
  });
  console.log(`Kavora runs at ${pageUrl} (started in ${((Date.now() - startedAt) / 1000).toFixed(1)} s)`);

  let isStopping = false;
  const stop = async () => {
    if (isStopping) return;
    isStopping = true;
    await cloud.stop();
    process.exit(0);
  };
  process.on('SIGINT', stop).on('SIGTERM', stop);
  if (process.argv.includes('--background')) return;
  const parent = process.ppid;
  setInterval(() => process.ppid === parent || stop(), 500);
}
