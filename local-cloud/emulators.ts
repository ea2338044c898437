import { execFileSync } from 'node:child_process';
import { existsSync, realpathSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { ports, projectId, repositoryFolder, stateFolder } from './addresses';
import { type ServerProcess, startServer } from './processes/servers';

export const startAuthentication = (): Promise<ServerProcess> => startWithFirebaseTools('auth', ports.authentication);

/** Starts the emulator of the Google Cloud CLI where that is installed; elsewhere firebase-tools downloads one. */
export function startFirestore(): Promise<ServerProcess> {
  const jar = findFirestoreJar();
  if (!jar) return startWithFirebaseTools('firestore', ports.firestore);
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
      jar,
      'com.google.cloud.datastore.emulator.firestore.CloudFirestore',
      'start',
      '--host=localhost',
      `--port=${ports.firestore}`,
      `--project_id=${projectId}`,
      `--rules=${join(repositoryFolder, 'firestore.rules')}`,
    ],
  );
}

function startWithFirebaseTools(emulator: 'auth' | 'firestore', port: number): Promise<ServerProcess> {
  return startServer(
    `The ${emulator} emulator`,
    `http://localhost:${port}`,
    join(stateFolder, `${emulator}.log`),
    process.execPath,
    [
      join(repositoryFolder, 'node_modules/firebase-tools/lib/bin/firebase.js'),
      'emulators:start',
      `--only=${emulator}`,
      `--project=${projectId}`,
      `--config=${join(repositoryFolder, 'firebase.json')}`,
    ],
  );
}

function findFirestoreJar(): string | undefined {
  const folders = ['/usr/lib/google-cloud-sdk'];
  try {
    const gcloud = execFileSync('which', ['gcloud'], { encoding: 'utf8' }).trim();
    folders.unshift(dirname(dirname(realpathSync(gcloud))));
  } catch {
    // Not on the path.
  }
  return folders
    .map((folder) => join(folder, 'platform/cloud-firestore-emulator/cloud-firestore-emulator.jar'))
    .find((path) => existsSync(path));
}
