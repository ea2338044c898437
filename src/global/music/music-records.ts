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
