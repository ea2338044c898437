import { Capacitor } from '@capacitor/core';
import { sleep } from '../../../../global/utils/sleep';

/** The view that shows the picture is drawn first. */
const VIEW_DELAY_MS = 500;

export const hasLiveCamera = (): boolean => !Capacitor.isNativePlatform() && !!navigator.mediaDevices?.getUserMedia;

/** Switches the camera on, and hands over its picture. Returns the function that switches it off, however early. */
export function startCamera(show: (stream: MediaStream) => void, fail: () => void): () => void {
  let stream: MediaStream | undefined;
  let isStopped = false;

  const stop = () => {
    isStopped = true;
    for (const track of stream?.getTracks() ?? []) track.stop();
  };

  const start = async () => {
    await sleep(VIEW_DELAY_MS);
    if (isStopped) return;
    stream = await navigator.mediaDevices.getUserMedia({ video: true });
    if (isStopped) stop();
    else show(stream);
  };

  start().catch((error) => {
    console.error("Can't play video", error);
    if (!isStopped) fail();
  });
  return stop;
}
