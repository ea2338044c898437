/*
 * Types with real key presses into fields on a small page and compares what they show with what
 * they report. The page logs each edit in `reports` and writes it into its record by way of
 * `take`, so an accepted edit comes back to the field as the page's text. Some tests replace the
 * record in mid-typing, as a colleague's change would.
 */
import { defineCustomElement } from '@ionic/core/components/ion-input.js';
import { Component, Prop } from '@stencil/core';
import { beforeAll, expect, h, it, render } from '@stencil/vitest';
import { userEvent } from 'vitest/browser';
import { asDiscardQuestion } from '../../../../global/ui/discard-question';
import { NumberRow, TextRow } from '../../../kv-app/content-admin/kit/fields';
import { NumberField, TextField } from './form';

/** A page whose record may change while somebody types. */
// biome-ignore lint/suspicious/noExportsInTest: the component compiler wants an exported class.
@Component({ tag: 'test-fields' })
export class TestFields {
  @Prop({ mutable: true }) record: Record<string, string | number | undefined> = {};
  @Prop() reports: unknown[] = [];
  /** What the page makes of an edit. */
  @Prop() take: (fields: object) => object = (fields) => fields;

  private change(fields: object) {
    this.reports.push(fields);
    // A `take` that answers {} refuses the edit. The record is a new object even then, so the page
    // draws again with its old text.
    this.record = { ...this.record, ...this.take(fields) };
  }

  render() {
    const { record } = this;
    return [
      <TextRow label="slug" isChecked value={record.slug as string} onChange={(slug) => this.change({ slug })} />,
      <TextRow label="text" value={record.text as string} onChange={(text) => this.change({ text })} />,
      <NumberRow label="minutes" value={record.minutes as number} onChange={(minutes) => this.change({ minutes })} />,
      <TextField label="name" value={record.name} onInput={(name) => this.change({ name })} />,
      <NumberField label="weight" value={record.weight as number} onInput={(weight) => this.change({ weight })} />,
    ];
  }
}

beforeAll(() => defineCustomElement());

async function open(record: TestFields['record'], take?: TestFields['take']) {
  const reports: object[] = [];
  const { root, setProps, waitForChanges } = await render(
    <test-fields record={record} reports={reports} {...(take && { take })} />,
  );
  const field = (label: string) =>
    [...root.querySelectorAll('ion-input')].find((input) => input.label === label) as HTMLIonInputElement;
  const native = async (label: string) => (await field(label).getInputElement()) as HTMLInputElement;
  const type = async (label: string, keys: string) => {
    const input = await native(label);
    input.focus();
    input.select();
    await userEvent.keyboard(keys);
  };
  const leave = async () => {
    (document.activeElement as HTMLElement).blur();
    await waitForChanges();
  };
  const shown = async (label: string) => (await native(label)).value;
  return { reports, setProps, field, type, leave, shown };
}

// "12{Enter}" finishes the text while the focus is still inside. Leaving afterwards finds "12"
// already known, so it is not reported twice. "1,200" comes back from the page without its comma.
it('reports each edit of a number once, also the second one', async () => {
  const { reports, type, leave, shown } = await open({ minutes: 5 });
  for (const [keys, text] of [
    ['8', '8'],
    ['1,200', '1200'],
    ['12{Enter}', '12'],
  ]) {
    await type('minutes', keys);
    await leave();
    expect(await shown('minutes')).toBe(text);
  }
  expect(reports).toEqual([{ minutes: 8 }, { minutes: 1200 }, { minutes: 12 }]);
});

it('says of a number that it is none, and leaves it to be put right', async () => {
  const { reports, field, type, leave, shown } = await open({ minutes: 5, weight: 70 });
  for (const label of ['minutes', 'weight']) {
    await type(label, 'abc');
    await leave();
    expect([await shown(label), field(label).errorText]).toEqual(['abc', 'NOT_A_NUMBER']);
    await type(label, '70,5');
    await leave();
    expect([await shown(label), field(label).errorText]).toEqual(['70.5', undefined]);
  }
  const none = { weight: undefined };
  // `minutes` hears only the finished 70.5, as "abc" is refused on leaving. `weight` hears every
  // key: undefined for each letter of "abc", then "7", "70", "70," and "70,5", where the comma
  // alone still reads as 70.
  expect(reports).toEqual([
    { minutes: 70.5 },
    ...[none, none, none],
    ...[7, 70, 70, 70.5].map((weight) => ({ weight })),
  ]);
});

it('takes nothing below zero from a member', async () => {
  const { reports, field, type, leave } = await open({ weight: 70 });
  await type('weight', '-70');
  await leave();
  // Without `isSigned`, -70 counts as no number: the page hears undefined, and the field complains
  // because it isn't empty.
  expect(reports.at(-1)).toEqual({ weight: undefined });
  expect(field('weight').errorText).toBeTruthy();
});

it.each(['text', 'name', 'slug'])('keeps what is typed into "%s" when the record changes meanwhile', async (label) => {
  const { reports, setProps, type, leave, shown } = await open({ [label]: 'old' });
  await type(label, 'mi');
  // The field has the focus, so this text is only noted. Once "mine" is reported, leaving must not
  // bring the colleague's text back.
  await setProps({ record: { [label]: "a colleague's" } });
  await userEvent.keyboard('ne');
  expect(await shown(label)).toBe('mine');
  await leave();
  expect([await shown(label), reports.at(-1)]).toEqual(['mine', { [label]: 'mine' }]);
});

it('fills a field that somebody is in, but has not changed, once it is left', async () => {
  const { reports, setProps, type, leave, shown } = await open({ slug: '' });
  // The key only moves the caret. The text is still the known one, so leaving reports nothing and
  // lets the page's newer text in.
  await type('slug', '{End}');
  await setProps({ record: { slug: 'from-the-name' } });
  expect(await shown('slug')).toBe('');
  await leave();
  expect([await shown('slug'), reports]).toEqual(['from-the-name', []]);
});

it('goes back to the record when an edit was refused', async () => {
  // The page's text stays "own", so it is leaving the field that puts it back. That makes "own"
  // the known text again, and a second "taken" counts as a new edit.
  const { reports, type, leave, shown } = await open({ slug: 'own' }, () => ({}));
  for (const keys of ['taken', 'taken{Enter}']) {
    await type('slug', keys);
    await leave();
    expect(await shown('slug')).toBe('own');
  }
  expect(reports).toEqual([{ slug: 'taken' }, { slug: 'taken' }]);
});

it.each([true, false])(
  'reports what the question about discarding took the focus from only to who stays (%s)',
  async (isDiscarded) => {
    const { reports, type, leave, shown } = await open({ slug: 'legs' });
    await type('slug', 'arms');
    let answer = (_isDiscarded: boolean) => {};
    // The promise runs its function at once, so `answer` is the real one from here on. The
    // question must be open before the field is left, because the field looks for it when its
    // change is announced.
    const question = asDiscardQuestion(new Promise((resolve) => (answer = resolve)));
    await leave();
    expect(reports).toEqual([]);
    answer(isDiscarded);
    await question;
    // Leaving has already put "legs" back. For who stays, "arms" returns and is reported only
    // after the answer, hence the polling.
    await expect.poll(() => shown('slug')).toBe(isDiscarded ? 'legs' : 'arms');
    expect(reports).toEqual(isDiscarded ? [] : [{ slug: 'arms' }]);
  },
);
