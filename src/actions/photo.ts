import { Camera, CameraDirection, CameraResultType, CameraSource } from '@capacitor/camera';
import { Capacitor } from '@capacitor/core';
import { showErrorToast } from '../global/toast/toast';
import { translate } from '../global/translations/translate';
import { presentActionSheet } from '../global/ui/action-sheet';
import { type Action, ActionType } from '../reducers/action-types';
import type { Thunk } from './thunk';
import { updateProfilePhoto } from './user';

/** Pixels. A profile's photo is stored inside the member's document, so it is small. */
const LONGEST_SIDE = 500;
const JPEG_QUALITY = 0.6;

/** Gets a picture from the camera or the library. Fails when the member closes the camera or refuses access to it. */
export const takePhoto =
  (target: 'profile' | 'end-workout'): Thunk<Promise<void>> =>
  async (dispatch) => {
    const source = Capacitor.isNativePlatform() ? await chooseSource() : CameraSource.Prompt;
    if (!source) return;
    const { base64String, format } = await Camera.getPhoto({
      source,
      quality: 90,
      width: 750,
      allowEditing: Capacitor.getPlatform() === 'ios',
      direction: CameraDirection.Front,
      resultType: CameraResultType.Base64,
      // The browser's own chooser: the plugin's prompt needs elements that this application doesn't ship.
      webUseInput: true,
    });
    const photo = await shrink(`data:image/${format};base64,${base64String}`).catch((error) => {
      console.error('photo not readable', error);
    });
    if (!photo) return void showErrorToast(translate('IMAGE_NOT_READABLE'));
    if (target === 'profile') await dispatch(updateProfilePhoto(photo));
    else dispatch({ type: ActionType.SET_PHOTO_END_WORKOUT, photo });
  };

/** The next session has a photo of its own, or none. */
export const forgetEndPhoto = (): Action => ({ type: ActionType.SET_PHOTO_END_WORKOUT, photo: null });

const chooseSource = () =>
  presentActionSheet<CameraSource>({
    buttons: [
      { text: translate('CHOOSE_FROM_LIBRARY'), data: CameraSource.Photos },
      { text: translate('TAKE_PHOTO'), data: CameraSource.Camera },
      { text: translate('CANCEL'), role: 'cancel' },
    ],
  });

async function shrink(dataUrl: string): Promise<string> {
  const picture = Object.assign(new Image(), { src: dataUrl });
  await picture.decode();
  const longest = Math.max(picture.width, picture.height, LONGEST_SIDE);
  const canvas = document.createElement('canvas');
  canvas.width = (picture.width * LONGEST_SIDE) / longest;
  canvas.height = (picture.height * LONGEST_SIDE) / longest;
  const context = canvas.getContext('2d');
  if (context) {
    // A JPEG has no see-through parts, and would make them black.
    context.fillStyle = 'white';
    context.fillRect(0, 0, canvas.width, canvas.height);
    context.drawImage(picture, 0, 0, canvas.width, canvas.height);
  }
  return canvas.toDataURL('image/jpeg', JPEG_QUALITY);
}
