import { deployment } from '../../src/global/deployment/deployment';
import { assetsBucket } from '../addresses';
import { contentTypeOf } from '../server/file-types';
import type { StoredFile } from './bucket';

const SPONSOR_FOLDER = `/${deployment.partnerLogoFolder}/`;
const ACCESS_CODE_FOLDER = `/${assetsBucket}/partners/`;

const SPONSORS = ['Coralmere', 'Brevant', 'Zorvan', 'Pimlow', 'Morvalen'];
const REWARD_PLATFORMS = ['Awardco', 'Achievers', 'Motivosity'];

/** The names of the partners who have a logo, by its public path. */
const LOGOS = new Map([
  ...SPONSORS.map((name) => [`${SPONSOR_FOLDER}${name.toLowerCase()}.png`, name] as const),
  [`${ACCESS_CODE_FOLDER}lakeside.svg`, 'Lakeside'],
  ...REWARD_PLATFORMS.flatMap((name) =>
    ['rgb', 'reversed'].map(
      (look) => [`${ACCESS_CODE_FOLDER}${name.toLowerCase()}-horizontal-${look}.png`, name] as const,
    ),
  ),
]);

export const isPartnerLogo = (path: string): boolean =>
  path.startsWith(SPONSOR_FOLDER) || path.startsWith(ACCESS_CODE_FOLDER);

/** A plain name plate, for the sample partners only. */
export function findPartnerLogo(path: string): StoredFile | undefined {
  const name = LOGOS.get(path);
  if (!name) return undefined;
  const ink = path.endsWith('-reversed.png') ? '#ffffff' : '#2b3a4d';
  // On their cards the platforms' logos stand flush with the text.
  const place = REWARD_PLATFORMS.includes(name) ? 'x="0"' : 'x="100" text-anchor="middle"';
  const plate = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 200 56" width="200" height="56">
    <text ${place} y="37" fill="${ink}" font-family="serif" font-size="26" font-weight="700">${name}</text>
  </svg>`;
  return { body: Buffer.from(plate), contentType: contentTypeOf('logo.svg') };
}
