/**
 * Every build begins with this. It stops where the settings that KAVORA_DEPLOYMENT names lack a field, and where
 * `firebase deploy` has none or those of another project than the one that it sends the page to.
 */
import { readFileSync } from 'node:fs';
import { resolve } from 'node:path';

const { KAVORA_DEPLOYMENT, GCLOUD_PROJECT } = process.env;
if (!KAVORA_DEPLOYMENT && !GCLOUD_PROJECT) process.exit();
if (!KAVORA_DEPLOYMENT) stop('KAVORA_DEPLOYMENT must name the file with the settings, see docs/deploying.md.');
const path = resolve(KAVORA_DEPLOYMENT);
const settings = read(path);

// The local ones have every field. One may be empty on purpose, or null.
const missing = missingFields(read('src/global/deployment/deployment-settings.json'), settings);
if (missing.length > 0) stop(`${path} lacks ${missing.join(', ')}.`);

const { projectId } = settings.firebase;
if (GCLOUD_PROJECT && projectId !== GCLOUD_PROJECT) {
  stop(`${path} is for the project ${projectId}, not for ${GCLOUD_PROJECT}.`);
}

function read(file) {
  try {
    return JSON.parse(readFileSync(file, 'utf8'));
  } catch (error) {
    stop(`${file} can't be read: ${error.message}`);
  }
}

function missingFields(sample, own, at = '') {
  return Object.entries(sample).flatMap(([name, value]) => {
    if (own?.[name] === undefined) return at + name;
    return value && typeof value === 'object' ? missingFields(value, own[name], `${at}${name}.`) : [];
  });
}

function stop(reason) {
  console.error(reason);
  process.exit(1);
}
