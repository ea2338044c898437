import Polyglot from 'node-polyglot';

const reportedKeys = new Set<string>();

/** The texts of the interface by key, in the language that was loaded last. */
export const phraseStore = new Polyglot({
  onMissingKey: (key) => {
    // A screen may ask every second: once is enough to see it.
    if (!reportedKeys.has(key)) console.warn('translation missing:', key);
    reportedKeys.add(key);
    return key;
  },
});
