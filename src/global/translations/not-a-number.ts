import { formatNumber } from './numbers';
import { translate } from './translate';

/** What a field says of a text that `readNumber` can't read, with an example in the member's notation. */
export const notANumber = () => translate('NOT_A_NUMBER', { example: formatNumber(1200.5) });
