/** Downloaded sounds: the address of the copy in memory by the file's own. */
export const preloadedAudioUrls = new Map<string, string>();

/** The folder of the public assets in which the meditations' sounds lie. */
export const MEDITATIONS_DATA_TYPE = 'meditations';
