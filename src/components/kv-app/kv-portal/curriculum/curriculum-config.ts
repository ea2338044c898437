import { getRemoteConfigValue } from '../../../../global/cloud/remote-config';
import { deployment } from '../../../../global/deployment/deployment';
import { isWebAddress } from '../../../../global/routing/address';

/** What tells an account that has only the curriculum about the rest. */
interface CurriculumNotice {
  title?: string;
  /** Markup. */
  message?: string;
  messageImageUrl?: string;
  learnMoreUrl?: string;
}

/** The text fields of a configured record; none when it is missing or broken. */
async function readTexts(key: string): Promise<Partial<Record<string, string>>> {
  try {
    const record = JSON.parse((await getRemoteConfigValue(key, 'string')) || '{}');
    return Object.fromEntries(Object.entries<string>(record).filter(([, value]) => typeof value === 'string'));
  } catch (error) {
    console.error(`${key} not read`, error);
    return {};
  }
}

const webAddress = (text = '') => (isWebAddress(text) ? text.trim() : undefined);

export const readCurriculumUrl = async (): Promise<string> =>
  webAddress((await readTexts('curriculumUrl')).url) ?? deployment.productPages.curriculumError;

export async function readCurriculumNotice(): Promise<CurriculumNotice> {
  const { title, message, messageImageUrl, learnMoreUrl } = await readTexts('curriculumModalData');
  return { title, message, messageImageUrl: webAddress(messageImageUrl), learnMoreUrl: webAddress(learnMoreUrl) };
}
