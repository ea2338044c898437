import type { Locale } from 'date-fns';
import { enUS } from 'date-fns/locale/en-US';
import type { Language } from './languages';

/** English is always there, the others are fetched when their language is chosen. */
const loaders: Record<string, () => Promise<Locale>> = {
  de: () => import('date-fns/locale/de').then(({ de }) => de),
  es: () => import('date-fns/locale/es').then(({ es }) => es),
  esla: () => import('date-fns/locale/es').then(({ es }) => es),
  fr: () => import('date-fns/locale/fr').then(({ fr }) => fr),
  hi: () => import('date-fns/locale/hi').then(({ hi }) => hi),
  it: () => import('date-fns/locale/it').then(({ it }) => it),
  ja: () => import('date-fns/locale/ja').then(({ ja }) => ja),
  ko: () => import('date-fns/locale/ko').then(({ ko }) => ko),
  pt: () => import('date-fns/locale/pt').then(({ pt }) => pt),
  ru: () => import('date-fns/locale/ru').then(({ ru }) => ru),
  tr: () => import('date-fns/locale/tr').then(({ tr }) => tr),
  zh: () => import('date-fns/locale/zh-CN').then(({ zhCN }) => zhCN),
  hu: () => import('date-fns/locale/hu').then(({ hu }) => hu),
  th: () => import('date-fns/locale/th').then(({ th }) => th),
} satisfies Record<Exclude<Language, 'en'>, () => Promise<Locale>>;

const loaded: Record<string, Locale> = {};

/** Makes a language's date texts available. Without a network they stay English. */
export async function loadDateLocale(language: string): Promise<void> {
  if (loaded[language] || !Object.hasOwn(loaders, language)) return;
  try {
    loaded[language] = await loaders[language]();
  } catch (error) {
    console.warn('date texts not loaded', language, error);
  }
}

/** The date texts of a language, English until they have been loaded. */
export function dateLocaleFor(language?: string | null): Locale {
  return loaded[language ?? 'en'] ?? enUS;
}
