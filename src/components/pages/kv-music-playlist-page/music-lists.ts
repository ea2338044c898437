import { isKidsMusicStation, type MusicPlaylist, type MusicStation } from '../../../global/music/music-records';

/** Our own stations, or an outside service by the word that its playlists name it with. */
export type MusicSource = 'feedfm' | 'spotify' | 'apple';

interface MusicLists {
  stations: MusicStation[];
  playlists: MusicPlaylist[];
}

/** A child is listening: a member of the youth programme, or anybody who does a children's workout. */
export const isKidsMode = (source?: string | null, collectionSlug?: string, workoutSlug?: string): boolean =>
  source === 'kavora-youth' || collectionSlug === 'kids-workouts' || !!workoutSlug?.includes('kids');

/** With two stations or fewer the service isn't really there, and no source is offered. */
export const offersSources = (stations: MusicStation[]): boolean => stations.length > 2;

const newestFirst = (stations: MusicStation[]) => stations.toSorted((one, other) => Number(other.id) - Number(one.id));

export const kidsMusic = ({ stations, playlists }: MusicLists): MusicLists => ({
  stations: newestFirst(stations.filter(isKidsMusicStation)),
  playlists: playlists.filter(({ image }) => image?.includes('kids')),
});

export function musicOf(source: MusicSource, { stations, playlists }: MusicLists): MusicLists {
  if (!offersSources(stations)) return { stations: [], playlists: [] };
  if (source === 'feedfm') return { stations: newestFirst(stations), playlists: [] };
  return { stations: [], playlists: playlists.filter(({ listenText }) => listenText?.toLowerCase().includes(source)) };
}
