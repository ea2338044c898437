/*
 * Answers the storage client's HTTP requests from an asset bucket. The returned handler checks the
 * address, then for changes the caller's rights, and after that lists, reads, deletes or hands a
 * POST to the upload code. An upload arrives either whole as multipart, or as a start followed by
 * pieces, which gather in a map held by that handler until the final command. Both ways end in the
 * same save, which answers with the file's record.
 */
import { createHash, randomUUID } from 'node:crypto';
import type { Auth } from 'firebase-admin/auth';
import { assetsBucket } from '../addresses';
import { identifyCaller } from '../caller';
import { type CloudRequest, type CloudResponse, type Handler, json } from '../server/http';
import type { AssetBucket, StoredFile } from './bucket';
import { deliver } from './deliver';

/** An upload in pieces that isn't complete yet. */
interface OpenUpload {
  path: string;
  contentType: string;
  pieces: Buffer[];
}

const objectsPath = `/v0/b/${assetsBucket}/o`;

/** What the client library asks of Cloud Storage: lists, records, downloads and uploads. Only staff change files. */
export function storageInterface(bucket: AssetBucket, auth: Auth): Handler {
  // Keyed by the id given out at the start. Finalizing removes the entry, so a later request with
  // that id gets a 404.
  const openUploads = new Map<string, OpenUpload>();

  function save(path: string, file: StoredFile): CloudResponse {
    bucket.upload(path, file);
    return json(recordOf(path, file));
  }

  async function receive(request: CloudRequest): Promise<CloudResponse> {
    const { query, headers } = request;
    const path = query.get('name') ?? '';
    const command = String(headers['x-goog-upload-command'] ?? '');
    if (headers['x-goog-upload-protocol'] === 'multipart') {
      return save(path, readMultipart(await request.readBody(), String(headers['content-type'])));
    }
    if (command === 'start') {
      const id = randomUUID();
      const contentType = String(headers['x-goog-upload-header-content-type']);
      openUploads.set(id, { path, contentType, pieces: [] });
      const address = `http://${headers.host}${objectsPath}?upload_id=${id}`;
      return { headers: { 'X-Goog-Upload-Status': 'active', 'X-Goog-Upload-URL': address } };
    }

    // The address given out at the start carries this id but no name, so path and type come from
    // the stored upload, not from this request.
    const id = query.get('upload_id') ?? '';
    const upload = openUploads.get(id);
    if (!upload) return notFound;
    // One request may hold both commands: "upload, finalize" adds its bytes and then saves, while
    // a bare "finalize" saves what has gathered so far.
    if (command.includes('upload')) upload.pieces.push(await request.readBody());
    // The size reported below is the total so far: pieces of 100 and 50 bytes answer 100, then
    // 150.
    const body = Buffer.concat(upload.pieces);
    const isFinal = command.includes('finalize');
    if (isFinal) openUploads.delete(id);
    const answer = isFinal ? save(upload.path, { body, contentType: upload.contentType }) : {};
    return {
      ...answer,
      headers: {
        ...answer.headers,
        'X-Goog-Upload-Status': isFinal ? 'final' : 'active',
        'X-Goog-Upload-Size-Received': String(body.length),
      },
    };
  }

  return async (request) => {
    const { method, query, headers } = request;
    if (!request.path.startsWith(objectsPath)) return notFound;
    const path = request.path.slice(objectsPath.length + 1);
    if (method !== 'GET' && method !== 'HEAD') {
      const caller = await identifyCaller(auth, headers.authorization?.replace(/^(Firebase|Bearer) /, ''));
      if (!caller?.isStaff) return json({ error: { code: 403, message: 'Only staff change files.' } }, 403);
    }
    // Must come before the test for an empty path: an upload names its file in the query, so it
    // would otherwise be answered with a list.
    if (method === 'POST') return receive(request);
    if (!path) return json(listFolder(bucket, query.get('prefix') ?? '', query.get('delimiter') ?? ''));
    if (method === 'DELETE') return bucket.remove(path) ? { status: 204 } : notFound;

    const file = await bucket.find(path);
    if (!file) return notFound;
    return query.get('alt') === 'media' ? deliver(file) : json(recordOf(path, file));
  };
}

const notFound = json({ error: { code: 404, message: 'Not Found.' } }, 404);

function recordOf(path: string, { body, contentType }: StoredFile) {
  const now = new Date().toISOString();
  const md5Hash = createHash('md5').update(body).digest('base64');
  return {
    name: path,
    bucket: assetsBucket,
    contentType,
    size: String(body.length),
    md5Hash,
    timeCreated: now,
    updated: now,
    generation: '1',
    metageneration: '1',
    // The client library makes the download address of it.
    downloadTokens: 'local',
  };
}

/** The files of a folder and the folders inside it, or with no delimiter all files below. */
function listFolder(bucket: AssetBucket, prefix: string, delimiter: string) {
  const items = [];
  const prefixes = new Set<string>();
  for (const name of bucket.list(prefix)) {
    // With prefix "images/" and delimiter "/", "images/a/b.png" has its next slash at 8 and yields
    // the folder "images/a/"; "images/c.png" has none and is an item.
    const end = delimiter ? name.indexOf(delimiter, prefix.length) : -1;
    if (end < 0) items.push({ name, bucket: assetsBucket });
    else prefixes.add(name.slice(0, end + 1));
  }
  return { prefixes: [...prefixes], items };
}

/** A small upload: one part with the record, one with the file. */
function readMultipart(body: Buffer, contentType: string): StoredFile {
  const boundary = `--${contentType.match(/boundary=(.+)$/)?.[1]}`;
  // The body opens with the boundary, so searching from behind it finds the second one, where the
  // file's part begins.
  const filePart = body.indexOf(boundary, boundary.length);
  const fileStart = body.indexOf('\r\n\r\n', filePart) + 4;
  // Searched from the end, as the file's own bytes could contain anything.
  const fileEnd = body.lastIndexOf(`\r\n${boundary}--`);
  const type = body.toString('latin1', filePart, fileStart).match(/Content-Type: ([^\r]+)/i)?.[1];
  return { body: body.subarray(fileStart, fileEnd), contentType: type ?? 'application/octet-stream' };
}
