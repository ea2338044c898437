import { Capacitor } from '@capacitor/core';
import { ScreenOrientation } from '@capacitor/screen-orientation';
import { keepScreenAwake, letScreenSleep } from '../../../actions/workout-player-screen';
import { hideInAppMessages, showInAppMessages } from '../../../global/support-chat/support-chat';

/** Keeps the screen lit, upright and free of messages while the member stands away from it. Returns the way back. */
export function holdScreen(): () => void {
  const isPhone = Capacitor.isNativePlatform();
  void hideInAppMessages();
  keepScreenAwake();
  if (isPhone) {
    ScreenOrientation.lock({ orientation: 'portrait' }).catch((error) =>
      console.error('Failed to lock screen orientation:', error),
    );
  }
  return () => {
    void showInAppMessages();
    letScreenSleep();
    if (isPhone) ScreenOrientation.unlock().catch((error) => console.debug('screen stays upright', error));
  };
}
