/*
 * Describes each reward platform as data: the credentials to ask for, and the translated texts
 * around them. rewardPlatforms() builds the whole record anew on each call, keyed by the id that
 * pages also use in paths and image names. The type of that record demands an entry for every id,
 * so adding an id without its description fails to compile.
 */
import type { RewardCredentialField } from '../../../../global/organizations/organization';
import { translate } from '../../../../global/translations/translate';

/**
 * These ids also serve as the last part of the path "/integrations/awardco" and as the start of
 * logo names, so renaming one reaches beyond the types.
 */
export type RewardPlatformId = 'awardco' | 'achievers' | 'motivosity';

interface CredentialEntry {
  /**
   * The name under which the organisation lists a stored credential. The catalogue looks for
   * exactly this name in storedCredentials.
   */
  field: RewardCredentialField;
  description: string;
  placeholder: string;
  /**
   * Marks the values to be kept from view. It is left out for mere identifiers, such as the client
   * id of Achievers.
   */
  isSecret?: boolean;
}

/** A service that rewards employees. The backend reports to it with the credentials that an administrator enters. */
export interface RewardPlatform {
  name: string;
  description: string;
  /** In place of "Enable", once the first of its credentials is stored. */
  updateLabel: string;
  /**
   * The order matters: the first entry alone decides whether the catalogue's button offers to
   * enable or to update, and the "connected" badge needs all of them.
   */
  entries: CredentialEntry[];
  /**
   * A platform must supply all six texts, or its record does not compile.
   */
  texts: Record<'title' | 'step' | 'help' | 'completed' | 'connect' | 'update', string>;
}

/**
 * Only a sample of the format, shown as a placeholder.
 */
export const EXAMPLE_KEY = '1a2b3c4d-1a2b-3c4d-5e6f-1a2b3c4d5e6f';
const EXAMPLE_TOKEN = 'a1b2c3d4e5f6g7h8i9j0k1l2m3n4o5p6q7r';

/**
 * A function rather than a constant, so that translate runs when a page asks for the texts and not
 * once when the module loads.
 */
export const rewardPlatforms = (): Record<RewardPlatformId, RewardPlatform> => ({
  awardco: {
    name: 'Awardco',
    description: translate('ABOUT_AWARDCO'),
    updateLabel: translate('UPDATE_API_ITEMS_AWARDCO'),
    entries: [
      {
        field: 'awardcoApiKey',
        description: translate('CLIENT_KEY_DESCRIPTION_AWARDCO'),
        placeholder: EXAMPLE_KEY,
        isSecret: true,
      },
    ],
    texts: {
      title: translate('INTEGRATIONS_AWARDCO'),
      step: translate('CONNECT_AWARDCO'),
      help: translate('LEARN_CONNECT_AWARDCO'),
      completed: translate('INTEGRATION_COMPLETE_AWARDCO'),
      connect: translate('CONNECT_API_ITEMS_AWARDCO'),
      update: translate('UPDATE_API_ITEMS_AWARDCO'),
    },
  },
  achievers: {
    name: 'Achievers',
    description: translate('ABOUT_ACHIEVERS'),
    updateLabel: translate('UPDATE_API_ITEMS_ACHIEVERS'),
    entries: [
      {
        field: 'achieversClientID',
        description: translate('CLIENT_ID_DESCRIPTION_ACHIEVERS'),
        placeholder: EXAMPLE_KEY,
      },
      {
        field: 'achieversClientSecret',
        description: translate('CLIENT_SECRET_DESCRIPTION_ACHIEVERS'),
        placeholder: EXAMPLE_KEY,
        isSecret: true,
      },
    ],
    texts: {
      title: translate('INTEGRATIONS_ACHIEVERS'),
      step: translate('CONNECT_ACHIEVERS'),
      help: translate('LEARN_CONNECT_ACHIEVERS'),
      completed: translate('INTEGRATION_COMPLETE_ACHIEVERS'),
      connect: translate('CONNECT_API_ITEMS_ACHIEVERS'),
      update: translate('UPDATE_API_ITEMS_ACHIEVERS'),
    },
  },
  motivosity: {
    name: 'Motivosity',
    description: translate('ABOUT_MOTIVOSITY'),
    updateLabel: translate('UPDATE_APP_ID_AND_TOKEN'),
    entries: [
      { field: 'motivosityAppID', description: translate('APP_ID_DESCRIPTION_MOTIVOSITY'), placeholder: EXAMPLE_KEY },
      {
        field: 'motivositySecureToken',
        description: translate('CLIENT_SECRET_DESCRIPTION_MOTIVOSITY'),
        placeholder: EXAMPLE_TOKEN,
        isSecret: true,
      },
    ],
    texts: {
      title: translate('INTEGRATIONS_MOTIVOSITY'),
      step: translate('CONNECT_MOTIVOSITY'),
      help: translate('LEARN_CONNECT_MOTIVOSITY'),
      completed: translate('INTEGRATION_COMPLETE_MOTIVOSITY'),
      connect: translate('CONNECT_API_ITEMS_MOTIVOSITY'),
      update: translate('UPDATE_API_ITEMS_MOTIVOSITY'),
    },
  },
});
