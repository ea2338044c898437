import { Component, Element, h, State, Watch } from '@stencil/core';
import { endOfDay, startOfMonth } from 'date-fns';
import { today } from '../../../../global/clock/clock';
import { afterFirstPaint } from '../../../../global/routing/first-paint';
import { goTo } from '../../../../global/routing/go-to';
import { translate } from '../../../../global/translations/translate';
import { appStore } from '../../../../stores/app-store';
import { followMemberStats, listenToMemberStats } from '../../../../stores/follow-member-stats';
import { memberStatsStore } from '../../../../stores/member-stats';

/** A card that has snapped into place may stand a fraction of a pixel off. */
const TOLERANCE_PX = 1;

const openProgressHub = () => goTo('/my-kavora');

/** The member's week, day and month, one at a time in a strip that leads to the progress hub. */
@Component({ tag: 'kv-progress-cards', styleUrl: 'kv-progress-cards.css' })
export class KvProgressCards {
  @Element() host!: HTMLElement;

  /** The card that was last in full view, from 1. */
  @State() activeDot = 1;
  @State() uid: string | null = null;
  /** The cards out of sight, and what they read from the cloud, wait for the first one. */
  @State() hasAllCards = false;

  private strip?: HTMLElement;
  private releaseStore?: () => void;
  private stopListening?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ auth }) => ({ uid: auth.user.uid }));
    this.listen();
  }

  componentDidLoad() {
    afterFirstPaint(this.host, () => (this.hasAllCards = true));
  }

  disconnectedCallback() {
    this.releaseStore?.();
    this.stopListening?.();
  }

  @Watch('uid')
  listen() {
    this.stopListening?.();
    this.stopListening = followMemberStats();
  }

  private get cards() {
    return [...(this.strip?.children ?? [])];
  }

  /** How far the card's left edge is from the strip's. The two are equally wide. */
  private distanceOf(card: Element): number {
    return card.getBoundingClientRect().left - (this.strip?.getBoundingClientRect().left ?? 0);
  }

  /** To a place, not by a distance: the latter would stop at the next card, as a swipe does. */
  private scrollToCard(index: number) {
    const card = this.cards[index];
    if (card) this.strip?.scrollTo({ left: this.strip.scrollLeft + this.distanceOf(card) });
  }

  private followScroll = () => {
    const inView = this.cards.findIndex((card) => Math.abs(this.distanceOf(card)) <= TOLERANCE_PX);
    if (inView >= 0) this.activeDot = inView + 1;
  };

  private renderDot(label: string, index: number) {
    const isActive = this.activeDot === index + 1;
    return (
      <button type="button" aria-label={label} aria-current={String(isActive)} onClick={() => this.scrollToCard(index)}>
        <ion-icon name={isActive ? 'ellipse' : 'ellipse-outline'} aria-hidden="true" />
      </button>
    );
  }

  render() {
    if (memberStatsStore.hasFailed) return <kv-load-failed onRetry={listenToMemberStats} />;
    const labels = [translate('WEEKLY_PROGRESS'), translate('TODAYS_ACTIVITY'), translate('THIS_MONTH')];
    return [
      // biome-ignore lint/a11y/useSemanticElements: the browser would drag an anchor where the member swipes
      <div
        class="strip"
        role="link"
        tabIndex={0}
        ref={(strip) => {
          this.strip = strip;
        }}
        onScroll={this.followScroll}
        onClick={openProgressHub}
        onKeyDown={({ key }) => key === 'Enter' && openProgressHub()}
      >
        <kv-progress-weekly routingFromHomePage />
        {this.hasAllCards && [
          <kv-progress-today routingFromHomePage />,
          <kv-progress-monthly
            routingFromHomePage
            startOfMonth={startOfMonth(today())}
            endOfMonth={endOfDay(today())}
          />,
        ]}
      </div>,
      <div class="dots">{labels.map((label, index) => this.renderDot(label, index))}</div>,
    ];
  }
}
