/** A station of the music service. */
export interface MusicStation {
  id: string;
  name: string;
  options?: { s_id?: string; stationID?: string; [option: string]: unknown };
  /** Added by the application. */
  image?: string;
}

/** A playlist of an outside music service that opens in that service's app. */
export interface MusicPlaylist {
  name: string;
  image: string;
  musicIcon: string;
  listenText: string;
  launchiOS: string;
  launchAndroid: string;
  launchDefault: string;
}

/** What the music service tells of a song that has begun. */
export interface StartedSong {
  station?: Pick<MusicStation, 'id' | 'name'>;
  audio_file?: { track: { title: string }; artist?: { name: string }; release?: { title: string } };
}

/** The events of a music player that the application listens to, with their payloads. */
export interface MusicEvents {
  /** The phones wrap the list. */
  stations: MusicStation[] | { event: MusicStation[] };
  /** A song was chosen and is about to begin. */
  'play-active': unknown;
  'play-started': StartedSong | undefined;
  'play-paused': unknown;
  'play-resumed': unknown;
  'player-available': unknown;
  /** Every event, also those that nothing here handles. */
  all: unknown;
}

export type MusicListener<Name extends keyof MusicEvents> = (payload: MusicEvents[Name]) => void;

export const isKidsMusicStation = (station: MusicStation): boolean => station.options?.s_id?.includes('kids') ?? false;
