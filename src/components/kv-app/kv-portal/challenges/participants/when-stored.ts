import { type Challenge, isTitled } from '../../../../../global/challenges/challenge';
import { sleep } from '../../../../../global/utils/sleep';

const PATIENCE_MS = 15_000;
const LOOK_MS = 100;

/**
 * A section's challenge with its id, for members and teams, which stand below its document. The page makes that by itself a
 * moment after the challenge has a name, and hands the id down. Without a name, or when it couldn't be stored, there is none.
 */
export async function whenStored(section: { challenge: Challenge }): Promise<Challenge> {
  for (let waited = 0; waited < PATIENCE_MS; waited += LOOK_MS) {
    if (section.challenge.id || !isTitled(section.challenge)) break;
    await sleep(LOOK_MS);
  }
  return section.challenge;
}
