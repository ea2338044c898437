/*
 * Runs the deployment check as a process of its own, with different settings and projects, and
 * compares its exit status and error output. The settings of a row go into a temporary file that
 * `KAVORA_DEPLOYMENT` names.
 */
import { spawnSync } from 'node:child_process';
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, it } from 'vitest';
import local from '../src/global/deployment/deployment-settings.json';

const folder = mkdtempSync(join(tmpdir(), 'kavora-settings-'));
afterAll(() => rmSync(folder, { recursive: true }));

/**
 * Has every field of the local settings but another project, so a row built on it stops only for
 * what that row changes.
 */
const live = { ...local, firebase: { ...local.firebase, projectId: 'kavora-live' } };
const { cleverHost: _addedSince, ...formerSignIn } = live.signIn;

// A row holds its title, the settings, the expected reason and the project. One that leaves out
// the project gets `kavora-live`.
it.each([
  ['goes on with fields that are empty on purpose', { ...live, androidAppId: '', supportChatAppId: null }, ''],
  ['stops without a field that was added since', { ...live, signIn: formerSignIn }, 'lacks signIn.cleverHost.'],
  ['stops with the local settings', local, 'is for the project demo-kavora, not for kavora-live.'],
  ['stops without any settings', undefined, 'KAVORA_DEPLOYMENT must name the file'],
  ["stops a phone app's page without a field", { ...live, signIn: formerSignIn }, 'lacks signIn.cleverHost.', ''],
  ["goes on with a phone app's page, which is sent to no project", live, '', ''],
  ['goes on with a page for this machine', undefined, '', ''],
])('%s', (_, settings, reason, project = 'kavora-live') => {
  const file = join(folder, 'settings.json');
  if (settings) writeFileSync(file, JSON.stringify(settings));
  // The script's path is relative, so the tests must run from the root of the repository. Where a
  // row has no settings, Node leaves the variable out of the child's environment, even if the
  // shell has set it.
  const { status, stderr } = spawnSync(process.execPath, ['scripts/check-deployment.mjs'], {
    encoding: 'utf8',
    env: { ...process.env, KAVORA_DEPLOYMENT: settings && file, GCLOUD_PROJECT: project },
  });
  expect(stderr).toContain(reason);
  expect(status).toBe(reason ? 1 : 0);
});
