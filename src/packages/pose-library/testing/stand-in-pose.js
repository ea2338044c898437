// Served as pose.js, this takes the real detector's place. A journey puts detections from synthetic-body.ts into
// `window.poseFrames`. Each picture takes the next one, however slow the machine, and the last one stays.
// The blank picture that tries the detector at its start takes one too.
window.Pose = class {
  setOptions() {}

  onResults(listener) {
    this.listener = listener;
  }

  async initialize() {}

  async send() {
    const frames = window.poseFrames ?? [];
    const frame = frames.length > 1 ? frames.shift() : frames[0];
    this.listener({ poseLandmarks: frame?.landmarks, poseWorldLandmarks: frame?.worldLandmarks });
  }
};
