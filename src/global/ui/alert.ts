// biome-ignore lint/style/noRestrictedImports: the one place for this controller
import { type AlertInput, type AlertOptions, alertController } from '@ionic/core';
import { translate } from '../translations/translate';
import { type Lifetime, openOverlay } from './overlays';

interface AlertAnswer<Values> {
  /** The role of the button that was pressed, or "backdrop". */
  role?: string;
  /** What the inputs held: texts by their names, the value of a radio button, or those of the ticked boxes. */
  values?: Values;
}

/** A lone text field is answered by Enter as by the last button. */
function answeredByEnter(inputs: AlertInput[] = []): AlertInput[] {
  const [field] = inputs;
  if (inputs.length !== 1 || ['checkbox', 'radio', 'textarea'].includes(field.type ?? '')) return inputs;
  const onKeyDown = ({ key, isComposing, target }: KeyboardEvent) => {
    const buttons = (target as Element).closest('ion-alert')?.querySelectorAll<HTMLElement>('.alert-button');
    if (key === 'Enter' && !isComposing) [...(buttons ?? [])].at(-1)?.click();
  };
  return [{ ...field, attributes: { onKeyDown, ...field.attributes } }];
}

/** For inputs, or buttons of one's own. Resolves when the alert has closed; without an answer both fields are missing. */
export async function presentAlert<Values = undefined>({
  outlivesPage,
  onDismiss,
  ...options
}: AlertOptions & Lifetime): Promise<AlertAnswer<Values>> {
  const closing = await openOverlay<{ values?: Values }>({
    subject: ['alert', options],
    outlivesPage,
    onDismiss,
    create: () => alertController.create({ ...options, inputs: answeredByEnter(options.inputs) }),
  });
  return { role: closing?.role, values: closing?.data?.values };
}

/** Says something that needs no decision; resolves when it was closed, however. */
export async function showAlert(header: string, message?: string): Promise<void> {
  // A link that could not be copied is shown here, to be copied by hand.
  await presentAlert({ header, message, buttons: [translate('OK')], cssClass: 'selectable' });
}

export interface Question
  extends Pick<AlertOptions, 'header' | 'subHeader' | 'message' | 'cssClass' | 'backdropDismiss'> {
  /** The text of the button that says yes. */
  confirm: string;
  /** That of the other one, "Cancel" unless given. */
  cancel?: string;
  /** Something is lost by it. */
  isDestructive?: boolean;
}

/** Asks before something is done, and resolves to whether the member wants it. */
export async function confirmAction({
  confirm,
  cancel = translate('CANCEL'),
  isDestructive,
  ...texts
}: Question): Promise<boolean> {
  const yes = { text: confirm, role: isDestructive ? 'destructive' : 'confirm' };
  const { role } = await presentAlert({ ...texts, buttons: [{ text: cancel, role: 'cancel' }, yes] });
  return role === yes.role;
}
