import { deflateSync } from 'node:zlib';
import { isContentDataType } from '../published-content/content-files';
import { json } from '../server/http';
import type { CloudFunction } from './cloud-function';

/**
 * Delivers the list of a data type. The client inflates it itself, so the answer names no content encoding: a browser
 * would inflate it first.
 */
export const serveData: CloudFunction = async ({ query }, { content }) => {
  const dataType = query.get('dataType');
  const version = Number(query.get('version'));
  if (!isContentDataType(dataType) || !Number.isFinite(version)) return json({ error: 'Which data, please?' }, 400);

  const audience = { customer: query.get('customer') || 'kavora', environment: query.get('env') || 'prod' };
  const items = content.builds.get(dataType, audience, version, query.get('language') || 'en');
  if (!items) return json({ error: 'There is no such build.' }, 404);
  return { headers: { 'Content-Type': 'application/octet-stream' }, body: deflateSync(JSON.stringify(items)) };
};
