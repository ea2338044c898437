const SAMPLES_PER_SECOND = 8000;

/** The address of a silent WAV file of this many seconds, for tests that really play something. */
export function silentSound(seconds: number): string {
  const samples = new Uint8Array(seconds * SAMPLES_PER_SECOND).fill(128);
  const format = new DataView(new ArrayBuffer(20));
  format.setUint32(0, 16, true);
  // Uncompressed, one channel of 8 bits.
  for (const [position, value] of [1, 1].entries()) format.setUint16(4 + 2 * position, value, true);
  for (const position of [8, 12]) format.setUint32(position, SAMPLES_PER_SECOND, true);
  for (const [position, value] of [1, 8].entries()) format.setUint16(16 + 2 * position, value, true);
  const length = (bytes: number) => new Uint32Array([bytes]);
  const file = ['RIFF', length(36 + samples.length), 'WAVEfmt ', format, 'data', length(samples.length), samples];
  return URL.createObjectURL(new Blob(file, { type: 'audio/wav' }));
}
