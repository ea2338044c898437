/*
 * Lists the member's newest stored step logs and lets them ask the step sources for more. Asking
 * and showing are separate: the answers to the requests are not used here, and the live listener
 * puts new logs into the state. The refresh button and the pull gesture send the same requests;
 * the gesture also has a spinner to end.
 */
import { Capacitor } from '@capacitor/core';
import { Component, h, State } from '@stencil/core';
import { callCloudFunction } from '../../../global/cloud/call-cloud-function';
import { KavoraMobile } from '../../../global/native/kavora-mobile';
import { PageReads } from '../../../global/pages/page-reads';
import type { StepLogDoc } from '../../../global/steps/step-log';
import { listenNewestStepLogs } from '../../../global/steps/step-log-queries';
import { translate } from '../../../global/translations/translate';
import { sleep } from '../../../global/utils/sleep';
import { FormSection } from '../../shared/inputs/form/form';
import { renderBackToolbar, renderIconButton } from '../../shared/page-frames/back-header/back-header';

const LOGS_SHOWN = 50;
/**
 * Filled explicitly, because map skips the holes of a bare Array(11) and no skeleton row would be
 * drawn.
 */
const PLACEHOLDERS = Array<undefined>(11).fill(undefined);
const REFRESH_MS = 2000;

/** What they bring arrives through the listener. */
function askSources() {
  // Neither request is awaited and each logs its own failure, so one that fails does not hold up
  // the other.
  callCloudFunction('fitbitGetAllSteps').catch(console.error);
  if (Capacitor.isNativePlatform()) KavoraMobile.readStepCount().catch(console.error);
}

async function refresh({ target }: Event) {
  askSources();
  // The requests do not report back, so the spinner stops after two seconds whether or not new
  // logs have come.
  await sleep(REFRESH_MS);
  await (target as HTMLIonRefresherElement).complete();
}

/** For staff: their own newest step logs as they are stored. */
@Component({ tag: 'kv-steps', styleUrl: '../../shared/inputs/form/form.css' })
export class KvSteps {
  /** Nothing while they load. */
  @State() stepLogs?: StepLogDoc[];

  private reads = new PageReads(this);

  connectedCallback() {
    this.reads.forMember(() =>
      this.reads.live<StepLogDoc[]>(
        'steps',
        (report, failed) => listenNewestStepLogs(LOGS_SHOWN, report, failed),
        (logs) => (this.stepLogs = logs),
      ),
    );
  }

  disconnectedCallback() {
    this.reads.end();
  }

  private renderLogs() {
    if (this.reads.hasFailed()) return <kv-load-failed onRetry={this.reads.retry} />;
    // Undefined means still loading and gives the skeleton rows; an empty list means there are no
    // logs and gives the message below.
    const rows = this.stepLogs ?? PLACEHOLDERS;
    if (!rows.length) return <ion-item lines="full">{translate('NO_LOGS_FOUND')}</ion-item>;
    return rows.map((log, index) => (
      <kv-step-log-item key={log?.stepDay ?? index} log={log} lastItem={index === rows.length - 1} />
    ));
  }

  render() {
    return [
      <ion-header>
        {renderBackToolbar(
          translate('STEP_ACTIVITY'),
          '/settings',
          renderIconButton('refresh', translate('REFRESH'), askSources),
        )}
      </ion-header>,
      <ion-content>
        <ion-refresher slot="fixed" onIonRefresh={refresh}>
          <ion-refresher-content />
        </ion-refresher>
        <section class="kv-form" tabindex="0" aria-label={translate('STEP_ACTIVITY')}>
          <FormSection>{this.renderLogs()}</FormSection>
        </section>
      </ion-content>,
    ];
  }
}
