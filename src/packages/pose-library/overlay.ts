/*
 * Draws the tracked joints and the lines between them on a canvas, and tells whether the whole
 * body is seen. Both exported functions use the same visibility filter, so their answers agree for
 * the same result and threshold.
 */
import { POSE_CONNECTIONS } from './body/landmarks';
import type { FrameResult } from './detector/detector';

/** Shoulders, elbows, wrists, hips, knees, ankles and the tips of the feet. */
const TRACKED_LANDMARKS = [11, 12, 13, 14, 15, 16, 23, 24, 25, 26, 27, 28, 31, 32];

const FULL_CIRCLE = 2 * Math.PI;

/**
 * A missing landmark or visibility becomes NaN, which fails the comparison and counts as unseen.
 */
const seenLandmarks = ({ result }: FrameResult, scoreThreshold: number) =>
  TRACKED_LANDMARKS.filter((index) => Number(result.landmarks?.[index]?.visibility) >= scoreThreshold);

/** Whether every tracked landmark is seen. */
export const isBodyInView = (results: FrameResult, scoreThreshold: number): boolean =>
  seenLandmarks(results, scoreThreshold).length === TRACKED_LANDMARKS.length;

/** Draws the skeleton over what the canvas shows, with the context's transform. Returns whether the body is in view. */
export function drawPoseLandmarks(
  results: FrameResult,
  scoreThreshold: number,
  canvas: HTMLCanvasElement,
  context: CanvasRenderingContext2D,
): boolean {
  const seen = seenLandmarks(results, scoreThreshold);
  const at = (index: number): [number, number] => {
    // Landmark positions are fractions of the picture, so 0.5 is the middle of the canvas at any
    // size.
    const { x, y } = results.result.landmarks[index];
    return [x * canvas.width, y * canvas.height];
  };

  context.save();
  context.shadowColor = 'rgba(125, 33, 150, 1)';
  context.shadowBlur = 2;
  context.fillStyle = 'rgba(125, 33, 150, 0.3)';
  for (const index of seen) {
    context.beginPath();
    context.arc(...at(index), 8, 0, FULL_CIRCLE);
    // Running the inner circle the other way cuts it out of the fill, leaving a ring from radius 6
    // to 8.
    context.arc(...at(index), 6, 0, FULL_CIRCLE, true);
    context.fill();
  }

  context.shadowBlur = 0;
  context.fillStyle = 'white';
  context.strokeStyle = 'white';
  for (const index of seen) {
    context.beginPath();
    context.arc(...at(index), 2, 0, FULL_CIRCLE);
    context.fill();
    context.stroke();
  }

  context.lineWidth = 4;
  context.beginPath();
  for (const [from, to] of POSE_CONNECTIONS) {
    // A line needs both ends seen, which also drops connections to untracked landmarks.
    if (!seen.includes(from) || !seen.includes(to)) continue;
    context.moveTo(...at(from));
    context.lineTo(...at(to));
  }
  context.stroke();
  context.restore();
  return seen.length === TRACKED_LANDMARKS.length;
}
