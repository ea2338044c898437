/*
 * Answers with a stored file's bytes and type, telling browsers to revalidate any cached copy.
 */
import type { CloudResponse } from '../server/http';
import type { StoredFile } from './bucket';

export const deliver = ({ body, contentType }: StoredFile): CloudResponse => ({
  headers: { 'Content-Type': contentType, 'Cache-Control': 'no-cache' },
  body,
});
