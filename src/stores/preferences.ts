import { Preferences } from '@capacitor/preferences';

/** A text kept on the device, or undefined. */
export async function getPreference(key: string): Promise<string | undefined> {
  const { value } = await Preferences.get({ key });
  return value ?? undefined;
}

export const setPreference = (key: string, value: string): Promise<void> => Preferences.set({ key, value });

export const removePreference = (key: string): Promise<void> => Preferences.remove({ key });

/** Removes all whose keys begin so. */
export async function removePreferencesBelow(prefix: string): Promise<void> {
  const { keys } = await Preferences.keys();
  await Promise.all(keys.filter((key) => key.startsWith(prefix)).map(removePreference));
}

/** The camera's permission, what came from the device's health platform, and the events that count once for each device. */
const DEVICE_KEYS = /^(video-access|healthImports|free_workout_limit_reached|kv_fa_.+)$/;

/** Removes what tells of a member. What is the device's own stays, and so does `spared`. */
export async function clearPreferences(spared?: string): Promise<void> {
  const { keys } = await Preferences.keys();
  await Promise.all(keys.filter((key) => !DEVICE_KEYS.test(key) && key !== spared).map(removePreference));
}
