/*
 * Renders the settings row that starts a download of the exercises, and while one runs its
 * progress. A tap first passes the Wi-Fi check, and only a yes calls the start function it was
 * given. The rest is drawn purely from the sync state, so nothing is remembered here between
 * renders.
 */
import { h } from '@stencil/core';
import { isOnWifi } from '../../../global/cloud/device-services';
import type { SyncProgress } from '../../../global/native/kavora-mobile';
import { formatNumber } from '../../../global/translations/numbers';
import { translate } from '../../../global/translations/translate';
import { confirmAction } from '../../../global/ui/alert';
import type { FileSyncState } from '../../../reducers/file-sync';
import { FormSection, LinkRow } from '../../shared/inputs/form/form';

/**
 * Decimal megabytes: 12,345,678 bytes become 12.345678 and are shown with two decimals.
 */
const BYTES_PER_MB = 1_000_000;

/** The videos are large, so without Wi-Fi the member decides. */
const mayDownload = async (): Promise<boolean> =>
  (await isOnWifi()) ||
  confirmAction({
    header: translate('NOT_CONNECTED_WIFI'),
    message: translate('CONFIRM_DOWNLOAD_NO_WIFI'),
    confirm: translate('DOWNLOAD_EXERCISES'),
  });

const renderFigures = ({ numberOfFilesDownloaded, totalFileCount, sizeOfFilesDownloaded }: SyncProgress) => (
  <p class="kv-quiet">
    <span>
      {translate('ASSETS_DOWNLOADED', {
        number_downloaded: numberOfFilesDownloaded,
        total_to_download: totalFileCount,
      })}
    </span>
    <span>
      {translate('MB', {
        number: formatNumber(sizeOfFilesDownloaded / BYTES_PER_MB, {
          minimumFractionDigits: 2,
          maximumFractionDigits: 2,
        }),
      })}
    </span>
  </p>
);

/** Brings the exercises onto the phone, for workouts without a network. */
export function renderDownloadsBlock({ syncingFiles, syncFilesProgress: progress }: FileSyncState, start: () => void) {
  const label = syncingFiles ? translate('DOWNLOADING_EXERCISES') : translate('VERIFY_DOWNLOADS');
  // A running download with a total of 0 has no share to show yet, so the bar stays indeterminate
  // and both the percentage and the figures are left out.
  const isTotalKnown = syncingFiles && progress.totalFileCount > 0;
  // With 30 of 120 files this is 0.25, which the bar takes as it is and the note shows as 25%. The
  // guard also avoids 0 / 0, which would give NaN.
  const share = isTotalKnown ? progress.numberOfFilesDownloaded / progress.totalFileCount : 0;
  return (
    <FormSection title={translate('ADVANCED')}>
      <LinkRow
        label={label}
        icon="cloud-download-outline"
        disabled={syncingFiles}
        onClick={async () => (await mayDownload()) && start()}
      >
        {isTotalKnown && <ion-note slot="end">{(share * 100).toFixed(0)}%</ion-note>}
      </LinkRow>
      {syncingFiles && (
        <div class="download">
          <ion-progress-bar type={isTotalKnown ? 'determinate' : 'indeterminate'} value={share} aria-label={label} />
          {isTotalKnown && renderFigures(progress)}
        </div>
      )}
    </FormSection>
  );
}
