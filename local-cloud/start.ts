/*
 * Starts the local cloud and stops it again, either for a caller of startLocalCloud or from the
 * command line. The document feed comes first, then the emulators, the content, the sample members
 * and the other samples, and after those the effects and the servers that answer requests. What
 * has been started leaves its ending in one list, which is worked through backwards, on a stop as
 * well as after a failed start. From the command line, content edits are published while it runs.
 */
import { mkdirSync } from 'node:fs';
import { pathToFileURL } from 'node:url';
import { endRunOutAccess } from './access/end-access';
import { pageUrl, ports, stateFolder } from './addresses';
import { connectServices, disconnectServices } from './cloud';
import * as effects from './effects';
import { openDocumentFeed } from './effects/document-feed';
import { startEffects } from './effects/effect';
import { startAuthentication, startFirestore } from './emulators';
import * as functions from './functions';
import { functionsHandler } from './functions/functions-server';
import { SAMPLE_MEMBERS, SAMPLE_PASSWORD, seedSampleMembers } from './members/sample-members';
import { assertPortsAreFree } from './processes/servers';
import { watchContentFiles } from './published-content/content-files';
import { ContentPublisher } from './published-content/publisher';
import { DatabaseTree } from './realtime/database-tree';
import { realtimeRestInterface } from './realtime/rest-interface';
import { attachRealtimeSocket } from './realtime/socket-interface';
import * as samples from './samples';
import { contentInterfaceHandler } from './server/content-interface';
import { closeServer, serve } from './server/http';
import { pageHandler } from './server/page';
import { AssetBucket } from './storage/bucket';
import { storageHandler } from './storage/storage-server';

interface LocalCloudOptions {
  /** Serve the built application too. */
  page?: boolean;
  /** Publish the content anew whenever a file of it is edited. */
  watch?: boolean;
}

interface LocalCloud {
  stop(): Promise<void>;
}

/** How soon an access ends that has run out. */
const RUN_OUT_CHECK_MS = 5000;

/** Starts every service that the application needs, on this machine, with its sample content and members. */
export async function startLocalCloud({ page = true, watch = false }: LocalCloudOptions = {}): Promise<LocalCloud> {
  const { page: pagePort, ...servicePorts } = ports;
  // Without the page its port isn't checked, so something else may be using it.
  await assertPortsAreFree(page ? ports : servicePorts);
  mkdirSync(stateFolder, { recursive: true });

  // Ended in reverse: what watches the emulators ends before they do.
  const stops: (() => unknown)[] = [];
  const stop = async () => {
    for (const end of stops.reverse()) await end();
  };

  try {
    const feed = await openDocumentFeed();
    stops.push(feed.close);
    // Firestore is given the address of the feed, which therefore has to be open by now.
    const firestore = startFirestore(feed.address);
    const authentication = startAuthentication();
    for (const emulator of [firestore, authentication]) {
      // Registered before the emulators are ready, so that if one fails to start the other is
      // still stopped. The catch keeps a failed one from breaking off the rest of the stop.
      stops.push(() => emulator.then((server) => server.stop()).catch(() => {}));
    }
    const services = connectServices();
    stops.push(disconnectServices);
    const tree = new DatabaseTree();
    const bucket = new AssetBucket();
    const content = new ContentPublisher(services.firestore, tree, bucket);

    // Publishing waits for Firestore alone and may run while authentication is still starting;
    // seeding follows when both are done.
    await Promise.all([firestore.then(() => content.publishFiles()), authentication]);
    const cloud = { ...services, content, bucket };
    await seedSampleMembers(cloud);
    await Promise.all(Object.values(samples).map((seed) => seed(cloud)));
    stops.push(await startEffects(effects, services, feed));
    const runOut = setInterval(() => endRunOutAccess(services.firestore).catch(console.error), RUN_OUT_CHECK_MS);
    stops.push(() => clearInterval(runOut));

    const listen = async (...address: Parameters<typeof serve>) => {
      // Its ending is registered as soon as it listens, so a later failure closes this server too.
      const server = await serve(...address);
      stops.push(() => closeServer(server));
      return server;
    };
    await listen(ports.functions, functionsHandler(functions, cloud));
    await listen(ports.contentInterface, contentInterfaceHandler(content, services));
    await listen(ports.storage, storageHandler(bucket, services.auth));
    const realtimeServer = await listen(ports.realtimeDatabase, realtimeRestInterface(tree, services.auth));
    // Added after the server's own ending, so the socket interface ends before the server does.
    stops.push(attachRealtimeSocket(realtimeServer, tree, services.auth));
    if (page) await listen(pagePort, await pageHandler());
    if (watch) stops.push(watchContentFiles(() => publishEdit(content)));
  } catch (error) {
    await stop();
    throw error;
  }
  return { stop };
}

async function publishEdit(content: ContentPublisher): Promise<void> {
  try {
    const changed = await content.publishFiles();
    if (changed.length > 0) console.log(`Published ${changed.join(', ')}.`);
  } catch (error) {
    // A file that is broken in the middle of an edit is only reported; the cloud runs on.
    console.error(`The content files can't be published: ${(error as Error).message}`);
  }
}

// True only when this module is the script that node was started with; importing it starts
// nothing.
if (import.meta.url === pathToFileURL(process.argv[1] ?? '').href) await runFromCommandLine();

async function runFromCommandLine(): Promise<void> {
  const startedAt = Date.now();
  // Remembered before the start, so that a parent lost during it is noticed as well.
  const parent = process.ppid;
  const page = !process.argv.includes('--no-page');
  const cloud = await startLocalCloud({ page, watch: true }).catch((error: Error) => {
    console.error(error.cause ?? error.message);
    process.exit(1);
  });
  console.log(`\nKavora runs at ${pageUrl} (started in ${((Date.now() - startedAt) / 1000).toFixed(1)} s)\n`);
  for (const { email, description } of SAMPLE_MEMBERS) console.log(`  ${email.padEnd(24)} ${description}`);
  console.log(`\nThe password of all is "${SAMPLE_PASSWORD}". Ctrl-C stops everything.`);

  let isStopping = false;
  const stop = async () => {
    // The signals and the check of the parent may call this repeatedly; the endings must run once
    // only.
    if (isStopping) return;
    isStopping = true;
    await cloud.stop();
    process.exit(0);
  };
  process.on('SIGINT', stop).on('SIGTERM', stop);
  // Whoever started this may have been killed without a word.
  if (!process.argv.includes('--background')) setInterval(() => process.ppid === parent || stop(), 500);
}
