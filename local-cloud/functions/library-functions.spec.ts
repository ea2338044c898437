/*
 * Calls the blog and the speech function directly, with requests that hold just the fields these
 * tests need. Both share one cloud, made of a small auth and a bucket.
 */
import { expect, it } from 'vitest';
import type { Cloud } from '../cloud';
import type { CloudRequest } from '../server/http';
import { AssetBucket } from '../storage/bucket';
import { blogSite } from './blog-site';
import { textToSpeech } from './text-to-speech';

const bucket = new AssetBucket();
/**
 * The token doubles as the uid, and "staff" alone has the admin claim.
 */
const auth = { verifyIdToken: async (token: string) => ({ uid: token, kavoraAdmin: token === 'staff' }) };
const cloud = { auth, bucket } as unknown as Cloud;

it('the blog answers page by page, and with a code past the last', async () => {
  const read = async (query: string) => {
    const request = { path: '/blogSite/wp-json/wp/v2/posts', query: new URLSearchParams(query) };
    return JSON.parse(String((await blogSite(request as CloudRequest, cloud)).body));
  };
  // The match includes the array's length: with four a page, two on the second page make six
  // posts.
  expect(await read('per_page=4&page=2')).toMatchObject([{ id: 102 }, { id: 101 }]);
  expect(await read('per_page=4&page=3')).toHaveProperty('code');
});

it('a script is spoken for staff only, and only into its own folder', async () => {
  const item = { script: 'Hi', language: 'de', voiceId: 'V', useType: 'assessments', filename: 'hi.mp3' };
  const speak = (token: string, fields: object = {}) => {
    const readBody = async () => Buffer.from(JSON.stringify({ data: { ...item, ...fields } }));
    return textToSpeech({ headers: { authorization: `Bearer ${token}` }, readBody } as unknown as CloudRequest, cloud);
  };
  await expect(speak('member')).rejects.toMatchObject({ code: 'permission-denied' });
  // Each case spoils one field of an otherwise valid item, so the refusal can be traced to that
  // field.
  for (const fields of [{ slug: '..' }, { filename: '../x.mp3' }, { useType: null }, { script: ' ' }]) {
    await expect(speak('staff', fields)).rejects.toMatchObject({ code: 'invalid-argument' });
  }
  await speak('staff', { slug: 'a' });
  // Exactly one file also shows that the refused calls stored nothing under this prefix.
  expect(bucket.list('ai-audio/de/V/')).toEqual(['ai-audio/de/V/assessments/a/hi.mp3']);
});
