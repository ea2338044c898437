import type { Landmark } from '../body/landmarks';
import type { PoseData } from '../body/pose-data';

export type PoseImage = HTMLVideoElement | HTMLImageElement | HTMLCanvasElement;

/** 33 landmarks each; both are absent when nobody was found. */
export interface Detection {
  worldLandmarks?: Landmark[];
  landmarks?: Landmark[];
}

/** A detector whose models are loaded. It gets one picture at a time. */
export interface PoseDetector {
  detect(image: PoseImage): Promise<Detection>;
}

/** A frame with somebody in it. */
export interface FrameResult {
  result: Required<Detection>;
  poseData: PoseData;
}

export type FrameListener = (frame: FrameResult) => void;
