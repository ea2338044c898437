import { execFileSync, spawnSync } from 'node:child_process';
import { existsSync, readdirSync, realpathSync } from 'node:fs';
import { homedir } from 'node:os';
import { dirname, join } from 'node:path';
import { ports, projectId, repositoryFolder, stateFolder } from './addresses';
import { type ServerProcess, startServer } from './processes/servers';

const firebaseTools = join(repositoryFolder, 'node_modules/firebase-tools/lib/bin/firebase.js');

export function startAuthentication(): Promise<ServerProcess> {
  return startServer(
    'The authentication emulator',
    `http://localhost:${ports.authentication}`,
    join(stateFolder, 'authentication.log'),
    process.execPath,
    [
      firebaseTools,
      'emulators:start',
      '--only=auth',
      `--project=${projectId}`,
      `--config=${join(repositoryFolder, 'firebase.json')}`,
    ],
  );
}

/** `eventsAddress` is told of each document that changes. */
export async function startFirestore(eventsAddress: string): Promise<ServerProcess> {
  return startServer(
    'The Firestore emulator',
    `http://localhost:${ports.firestore}`,
    join(stateFolder, 'firestore.log'),
    'java',
    [
      // The emulator's messages exist in English only.
      '-Duser.language=en',
      // Starts sooner than with the compiler for long-running servers.
      '-XX:TieredStopAtLevel=1',
      '-cp',
      findFirestore() ?? downloadFirestore(),
      'com.google.cloud.datastore.emulator.firestore.CloudFirestore',
      'start',
      '--host=localhost',
      `--port=${ports.firestore}`,
      `--project_id=${projectId}`,
      `--functions_emulator=${eventsAddress}`,
      `--rules=${join(repositoryFolder, 'firestore.rules')}`,
    ],
  );
}

/** The emulator comes with the Google Cloud CLI; firebase-tools keeps the one that it has downloaded. */
function findFirestore(): string | undefined {
  // The usual place of a system package serves as a fallback; a `gcloud` found on the path goes
  // ahead of it.
  const folders = ['/usr/lib/google-cloud-sdk'];
  try {
    const gcloud = execFileSync('which', ['gcloud'], { encoding: 'utf8', stdio: 'pipe' }).trim();
    // The command is often a link, so it is resolved first. Two steps up from `<sdk>/bin/gcloud`
    // is the SDK's own folder.
    folders.unshift(dirname(dirname(realpathSync(gcloud))));
  } catch {
    // Not on the path.
  }
  const inCloudCli = folders.map((folder) =>
    join(folder, 'platform/cloud-firestore-emulator/cloud-firestore-emulator.jar'),
  );
  // The first path that exists wins, so a jar of the Cloud CLI goes before a downloaded one. The
  // CLI can be there without this component, hence the check of each file.
  return [...inCloudCli, ...downloadedFirestores()].find((path) => existsSync(path));
}

function downloadedFirestores(): string[] {
  const folder = process.env.FIREBASE_EMULATORS_PATH ?? join(homedir(), '.cache/firebase/emulators');
  // Before the first download the folder may be missing, and reading it would throw.
  if (!existsSync(folder)) return [];
  const names = readdirSync(folder).filter((name) => /^cloud-firestore-emulator-.*\.jar$/.test(name));
  return names.sort().map((name) => join(folder, name));
}

function downloadFirestore(): string {
  console.log('The first start downloads the Firestore emulator, 140 MB.');
  // Blocks until the download ends. `spawnSync` does not throw when the command fails, and its
  // output is dropped, so the look into the folder afterwards is what tells success from failure.
  spawnSync(process.execPath, [firebaseTools, 'setup:emulators:firestore'], { stdio: 'ignore' });
  const [jar] = downloadedFirestores();
  if (!jar) throw new Error('The Firestore emulator could not be downloaded. Is this machine online?');
  return jar;
}
