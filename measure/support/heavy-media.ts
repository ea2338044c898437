import type { AddressInfo } from 'node:net';
import { ports } from '../../local-cloud/addresses';
import { closeServer, serve } from '../../local-cloud/server/http';

/** Bytes of real clips and recordings. The sample ones are a hundredth of that. */
const WEIGHTS: Record<string, number> = { '.mp4': 2_200_000, '.mp3': 40_000 };

/** The asset bucket with media of real weight, and what leads a browser there. */
export async function serveHeavyMedia() {
  const server = await serve(0, async ({ path }) => {
    const answer = await fetch(`http://localhost:${ports.storage}${encodeURI(path)}`);
    const body = Buffer.from(await answer.arrayBuffer());
    const headers = {
      'Content-Type': answer.headers.get('Content-Type')!,
      'Cache-Control': 'max-age=3600',
      ETag: `"${path}"`,
    };
    const weight = WEIGHTS[path.slice(-4)];
    return { status: answer.status, headers, body: weight ? addWeight(body, weight) : body };
  });
  const { port } = server.address() as AddressInfo;
  return {
    browserArguments: [`--host-resolver-rules=MAP localhost:${ports.storage} localhost:${port}`],
    close: () => closeServer(server),
  };
}

/** Players pass over what follows the last frame. */
function addWeight(body: Buffer, weight: number): Buffer {
  const rest = Buffer.alloc(Math.max(8, weight - body.length));
  rest.writeUInt32BE(rest.length);
  rest.write('free', 4);
  return Buffer.concat([body, rest]);
}
