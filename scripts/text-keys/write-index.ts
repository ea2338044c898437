/** Leaves the index of text keys beside the built page. Runs after `stencil build --prod`, which empties the folder. */
import { writeFile } from 'node:fs/promises';
import { TRANSLATION_KEY_INDEX_PATH } from '../../src/global/ui-texts/translation-key-index';
import { scanSource, toKeyIndex } from './scan-source';

const TRANSLATION_KEY_INDEX = toKeyIndex(await scanSource());
await writeFile(`www${TRANSLATION_KEY_INDEX_PATH}`, JSON.stringify(TRANSLATION_KEY_INDEX));
console.log(`text keys: ${TRANSLATION_KEY_INDEX.count} in the index`);
