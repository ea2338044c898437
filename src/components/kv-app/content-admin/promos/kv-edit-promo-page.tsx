/*
 * Edits one promo and its payment plans in the draft of a `ContentEditor`. Simple fields put their
 * value into the draft with `set`, while adding, changing and removing plans goes through
 * `changePlans`, which starts from the plans on the screen. Usual plans that are merely shown
 * become part of the draft with the first such change, or at the latest in `save`. The editor is
 * opened before the first render and ended when the element is taken out.
 */
import { Component, Element, h, Prop } from '@stencil/core';
import { format } from 'date-fns';
import type { Promo, PromoPlan } from '../../../../global/promos/promo';
import { getPromoDefaults, NEW_PROMO_PLAN } from '../../../../global/promos/promo-defaults';
import { savePromo } from '../../../../global/promos/promo-documents';
import { pushPage } from '../../../../global/routing/go-to';
import { whileLoading } from '../../../../global/ui/loading';
import { withItemChanged, withoutItemAt } from '../../../../global/utils/lists';
import { takeTexts } from '../../../shared/inputs/kv-edit-translations-page/take-texts';
import { renderRemoveButton } from '../../../shared/lists/reorder-list/reorder-list';
import { AddRow } from '../kit/add-row';
import { ContentEditor } from '../kit/content-editor';
import { renderEditor } from '../kit/editor-page';
import { DateField, FormSection, LinkRow, RowGroup, SelectField, TextRow } from '../kit/fields';

/**
 * The usual plans are kept apart from the other defaults. If `shown` filled them in as well,
 * `plansOf` would no longer be what decides on the plans of a promo that has none.
 */
const { paymentPlans: USUAL_PLANS = [], ...DEFAULTS } = getPromoDefaults();

/** A promo that was stored without plans is offered the usual ones, which the next save stores. */
const plansOf = ({ paymentPlans }: Partial<Promo> = {}) => paymentPlans ?? USUAL_PLANS;

const PERIODS: [months: number, label: string][] = [
  [1, 'Monthly'],
  [12, 'Yearly'],
];

/** Staff's editor of one promo. It writes nothing before "Save". */
@Component({ tag: 'kv-edit-promo-page', styleUrl: 'kv-edit-promo-page.css' })
export class KvEditPromoPage {
  @Element() el!: HTMLElement;

  /** A row of the list; without one a new promo is made. */
  @Prop() promo?: Promo;

  private editor: ContentEditor<Promo> = new ContentEditor<Promo>(this, 'promos', {
    idField: 'promoId',
    // A default shows just where the promo lacks the key. A key that is there wins, even with the
    // value null, so an `expires` of null stays "no expiration".
    shown: (promo) => ({ ...DEFAULTS, ...promo }),
    // Only an id that somebody has typed may be taken.
    create: async (promo) =>
      (await whileLoading(() => savePromo(promo, !this.editor.doc?.promoId))) ? 'written' : 'failed',
  });

  componentWillLoad() {
    // Calls `getPromoDefaults` again instead of using `DEFAULTS`, from which the plans have been
    // taken out.
    this.editor.open({ record: this.promo ?? getPromoDefaults() });
  }

  disconnectedCallback() {
    this.editor.end();
  }

  /**
   * The draft is passed as a function too, so the present texts can be read when the edited ones
   * come back, not just when the page is opened.
   */
  private editHtml = () =>
    pushPage(this.el, 'kv-edit-translations-page', {
      field: 'HTML',
      translations: this.editor.doc?.html,
      callback: takeTexts(
        () => this.editor.doc?.html,
        (html) => this.editor.set({ html }),
      ),
    });

  /**
   * Works on the plans that are shown, stored or not. If the usual plans are A and B, removing A
   * from a promo without plans puts `[B]` into the draft.
   */
  private changePlans(change: (plans: PromoPlan[]) => PromoPlan[]) {
    this.editor.set({ paymentPlans: change(plansOf(this.editor.doc)) });
  }

  /**
   * The change that returns the plans as they are isn't idle: it copies the shown plans into the
   * draft. Without it, a promo stored without plans would be saved without them again, although
   * the form shows the usual ones.
   */
  private save = () => {
    this.changePlans((plans) => plans);
    return this.editor.saveAndClose();
  };

  /**
   * A plan is known by its index alone, which serves as its key and as its address for changes.
   * After the first of three plans is removed, the former second is drawn as `plan 1` with index
   * 0.
   */
  private renderPlan = (plan: PromoPlan, index: number) => {
    const change = (fields: Partial<PromoPlan>) => this.changePlans((plans) => withItemChanged(plans, index, fields));
    return (
      <div key={index} class="plan">
        <div>
          {renderRemoveButton(`plan ${index + 1}`, () => this.changePlans((plans) => withoutItemAt(plans, index)))}
        </div>
        <div>
          <RowGroup>
            <TextRow
              label="Title (Translation Key)"
              value={plan.titleKey}
              onChange={(titleKey) => change({ titleKey })}
            />
            <TextRow
              label="Description (Translation Key)"
              value={plan.descriptionKey}
              onChange={(descriptionKey) => change({ descriptionKey })}
            />
          </RowGroup>
          <RowGroup>
            <TextRow label="Product ID" value={plan.purchaseID} onChange={(purchaseID) => change({ purchaseID })} />
            <TextRow label="Price" value={plan.price} onChange={(price) => change({ price })} />
            <SelectField
              label="Period"
              options={PERIODS}
              value={plan.period}
              onChange={(period) => change({ period })}
            />
          </RowGroup>
        </div>
      </div>
    );
  };

  render() {
    // Both are called without the editor in front of them, so `ContentEditor` has to keep them
    // bound to itself.
    const { clear, set } = this.editor;
    // A promo that came with an id keeps it: the row then gets no `onChange`. For a new promo,
    // spaces around the id are cut, so " SPRING " becomes "SPRING" and a blank entry becomes
    // empty.
    const setId = this.promo?.promoId ? undefined : (typed: string) => set({ promoId: typed.trim() });
    return renderEditor(this.editor, { title: 'Edit Promo', onSave: this.save }, (promo) => [
      <FormSection>
        <TextRow label="Promo Id" placeholder="Leave blank to auto-assign" value={promo.promoId} onChange={setId} />
        <LinkRow label="Custom HTML" note="(optional)" icon="code-slash" onClick={this.editHtml} />
        <TextRow
          label="Coupon Id"
          placeholder="(optional)"
          value={promo.couponId}
          onChange={(couponId) => (couponId ? set({ couponId }) : clear('couponId'))}
        />
        <DateField
          label="Expires"
          note="Leave blank for no expiration"
          value={promo.expires}
          writeDay={(day) => format(day, 'MM/dd/yyyy')}
          onChange={(expires) => set({ expires })}
        />
        {promo.expires && (
          <ion-item key="no-end" button detail={false} onClick={() => set({ expires: null })}>
            <ion-icon slot="start" name="close-circle-outline" aria-hidden="true" />
            <ion-label>Remove expiration</ion-label>
          </ion-item>
        )}
      </FormSection>,
      <FormSection title="Payment Plans">
        {plansOf(promo).map(this.renderPlan)}
        <AddRow label="Add Payment Plan" onClick={() => this.changePlans((plans) => [...plans, NEW_PROMO_PLAN])} />
      </FormSection>,
    ]);
  }
}
