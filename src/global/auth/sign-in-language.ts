/** The languages that the authentication service names otherwise. */
const OTHER_NAMES: Record<string, string> = { esla: 'es', pt: 'pt_pt', zh: 'zh_cn' };

const SAME_NAMES = ['en', 'de', 'es', 'fr', 'it', 'ru', 'tr', 'hi', 'ja', 'ko', 'hu', 'th'];

/** The language of the windows and mails of the authentication service. */
export function getFirebaseLanguageCode(language: string): string {
  return OTHER_NAMES[language] ?? (SAME_NAMES.includes(language) ? language : 'en');
}
