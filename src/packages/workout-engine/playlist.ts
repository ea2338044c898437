import { keepIfEqual } from './keep-if-equal';
import type { PlaylistEntry } from './records';
import type { WorkoutExercise } from './workout-exercise';

/** The rows that the player shows for a workout's items. List and rows stay the same objects while they say the same. */
export class Playlist {
  private entries: PlaylistEntry[] = [];
  private items?: WorkoutExercise[];
  private assetsVersion = -1;

  getEntries(items: WorkoutExercise[], assetsVersion: number) {
    if (items !== this.items || assetsVersion !== this.assetsVersion) {
      this.items = items;
      this.assetsVersion = assetsVersion;
      const entries = items.map((item, index) => keepIfEqual(this.entries[index], describe(item)));
      if (entries.length !== this.entries.length || entries.some((entry, index) => entry !== this.entries[index])) {
        this.entries = entries;
      }
    }
    return this.entries;
  }
}

function describe(item: WorkoutExercise): PlaylistEntry {
  return {
    name: item.name,
    url: item.imageUrl('standard', 'middle-frame'),
    isBreak: item.isBreak(),
    isDownloaded: item.doAllFilesExistLocally(),
  };
}
