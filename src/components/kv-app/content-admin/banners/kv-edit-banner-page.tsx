/*
 * Builds the form for one banner around a ContentEditor, which holds the working copy. Loading
 * opens the editor with the row passed in or with defaults, render draws the form from the banner
 * the editor hands over, and the rows send their changes back through set. Changes to the list of
 * options first go through a helper that works from the current document.
 */
import { Component, Element, h, Prop } from '@stencil/core';
import { format } from 'date-fns';
import { saveChallengeBanner } from '../../../../global/challenges/banner-documents';
import {
  BANNER_ENVIRONMENTS,
  type ChallengeBanner,
  getBannerDefaults,
} from '../../../../global/challenges/challenge-banner';
import { whileLoading } from '../../../../global/ui/loading';
import { withItemChanged, withoutItemAt } from '../../../../global/utils/lists';
import { renderRemoveButton } from '../../../shared/lists/reorder-list/reorder-list';
import { AddRow } from '../kit/add-row';
import { ContentEditor } from '../kit/content-editor';
import { renderEditor } from '../kit/editor-page';
import { ChoicesRow, DateField, FormSection, TextRow } from '../kit/fields';

type Options = ChallengeBanner['challengeOptions'];

/**
 * "as const" keeps the first entries as literal field names, so that banner[field] is type-checked
 * in the dates section. The order here is the order of the rows.
 */
const DAYS = [
  ['showJoinChallengeBanner', 'Start Showing Banner'],
  ['challengeStartDate', 'Challenge Starts'],
  ['hideJoinChallengeBanner', 'Stop Showing Banner'],
] as const;

/** Staff's editor of one challenge banner. It writes nothing before "Save". */
@Component({ tag: 'kv-edit-banner-page', styleUrl: '../kit/editor.css' })
export class KvEditBannerPage {
  @Element() el!: HTMLElement;

  /** A row of the list; without one a new banner is made. */
  @Prop() editChallengeBanner?: ChallengeBanner;

  /**
   * In shown, the banner is spread after the defaults, so its own values win even when they are
   * null. That is why active needs its own fallback to an empty list.
   */
  private editor = new ContentEditor<ChallengeBanner>(this, 'challenge-banners', {
    // Members see a stored one without environments nowhere.
    shown: (banner) => ({ ...getBannerDefaults(), ...banner, active: banner.active ?? [] }),
    // The result of the save decides: a truthy one is reported as 'written', a falsy one as
    // 'failed'.
    create: async (banner) => ((await whileLoading(() => saveChallengeBanner(banner))) ? 'written' : 'failed'),
  });

  componentWillLoad() {
    this.editor.open({ record: this.editChallengeBanner ?? getBannerDefaults() });
  }

  disconnectedCallback() {
    this.editor.end();
  }

  /**
   * Takes a function instead of a finished list, so each edit starts from the options in the
   * document at that moment. Missing options count as an empty list, which lets a first challenge
   * be added to a banner that has none.
   */
  private changeOptions(change: (options: Options) => Options) {
    this.editor.set({ challengeOptions: change(this.editor.doc?.challengeOptions ?? []) });
  }

  /**
   * Rows are known by position, because challengeId can be null and two rows may hold the same
   * one. The position is zero-based, so index 0 is called "option 1" on its remove button. A
   * cleared or blank ID is stored as null, the same value a newly added row starts with.
   */
  private renderOption = ({ challengeId }: Options[number], index: number) => (
    <div key={index}>
      <TextRow
        label="Challenge ID"
        value={challengeId}
        onChange={(typed) =>
          this.changeOptions((options) => withItemChanged(options, index, { challengeId: typed.trim() || null }))
        }
      >
        {renderRemoveButton(`option ${index + 1}`, () =>
          this.changeOptions((options) => withoutItemAt(options, index)),
        )}
      </TextRow>
    </div>
  );

  render() {
    // Taken off the editor and called bare, so set has to work without the editor as its "this".
    const { set } = this.editor;
    // The details rows answer with a complete banner and not just the changed field, so set also
    // gets the banner that the answer was built from.
    return renderEditor(this.editor, { title: 'Edit Banner' }, (banner) => [
      <FormSection title="Challenge Banner Details">
        <ChoicesRow
          label="Active Environments"
          options={BANNER_ENVIRONMENTS.map((environment) => [environment, environment] as const)}
          value={banner.active}
          onChange={(active) => set({ active })}
        />
        <kv-challenge-banner-details
          editChallengeBanner={banner}
          onChallengeChanged={({ detail }) => set(detail, banner)}
        />
      </FormSection>,
      <FormSection title="Challenge Banner Dates">
        {DAYS.map(([field, label]) => (
          <DateField
            label={label}
            value={banner[field]}
            writeDay={(day) => format(day, 'EEEE, MMMM dd, yyyy')}
            onChange={(day) => set({ [field]: day })}
          />
        ))}
      </FormSection>,
      <FormSection title="Challenge Options (Collections)">
        {banner.challengeOptions?.map(this.renderOption)}
        <AddRow
          label="Add Challenge"
          onClick={() => this.changeOptions((options) => [...options, { challengeId: null }])}
        />
      </FormSection>,
    ]);
  }
}
