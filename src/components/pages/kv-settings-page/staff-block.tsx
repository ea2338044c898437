/*
 * Renders the sections that staff see on the settings page: the content environment, links to the
 * tools, and a switch for the database's network. The environment belongs to the page, which
 * passes it in and takes the choice back through a callback. The network's position is kept in
 * this module instead, and the switch both reads and changes it there.
 */
import { h } from '@stencil/core';
import { disableNetwork, enableNetwork } from 'firebase/firestore';
import { today } from '../../../global/clock/clock';
import { firestoreDb } from '../../../global/cloud/firebase';
import { goTo } from '../../../global/routing/go-to';
import { showToast } from '../../../global/toast/toast';
import { whileLoading } from '../../../global/ui/loading';
import { presentModal } from '../../../global/ui/modals';
import type { ContentEnvironment } from '../../../packages/kv-api';
import { FormSection, LinkRow, SelectField } from '../../shared/inputs/form/form';
import { renderSettingSwitch } from '../../shared/inputs/setting-switch/setting-switch';

interface StaffBlock {
  env: ContentEnvironment;
  /**
   * Locks the choice of environment while an update is being fetched, so no second one is set off
   * in the middle of it.
   */
  isUpdating: boolean;
  chooseEnvironment: (env: ContentEnvironment) => void;
}

/**
 * The names double as labels, in the order in which the field lists them.
 */
const ENVIRONMENTS: ContentEnvironment[] = ['prod', 'beta', 'alpha', 'dev'];

/** The switch outlasts the page, and the database doesn't tell how it stands. */
let isNetworkEnabled = true;

async function switchNetwork(isEnabled: boolean) {
  // Without a database there is nothing to switch, so the remembered position stays as it was and
  // no message appears.
  if (!firestoreDb) return;
  // Set before the wait, so a render in the meantime already draws the new position. It is a plain
  // module variable, so changing it causes no render by itself.
  isNetworkEnabled = isEnabled;
  // The message below waits for this, so it appears only once Firestore has carried out the
  // switch. With the network disabled, Firestore answers reads from its cache and queues writes
  // until it is enabled again.
  await (isEnabled ? enableNetwork(firestoreDb) : disableNetwork(firestoreDb));
  await showToast({ message: isEnabled ? 'Network Enabled' : 'Network Disabled', duration: 3000, color: 'dark' });
}

/**
 * The year is worked out at the tap, not when the page was drawn, so a page left open over New
 * Year opens the right one.
 */
const openYearInReview = () =>
  presentModal('kv-year-in-review-page', { year: today().getFullYear() }, { cssClass: 'fullscreen-modal' });

/** The content environment and the ways to the staff's tools. Staff read English. */
export const renderStaffBlock = ({ env, isUpdating, chooseEnvironment }: StaffBlock) => [
  <FormSection title={['Kavora Admin ', <small>(Only Kavora Team can see this)</small>]}>
    <SelectField
      label="Environment"
      value={env}
      options={ENVIRONMENTS.map((name) => [name, name])}
      disabled={isUpdating}
      onChange={chooseEnvironment}
    />
    <LinkRow
      label="View Client Reports"
      icon="bar-chart-outline"
      onClick={() => whileLoading(() => goTo('/reports'))}
    />
  </FormSection>,
  <FormSection title="Kavora Admin | Marketing">
    <LinkRow label="View/Edit Promos" href="/view-promos" />
    <LinkRow label="View/Edit Challenge Banners" href="/view-challenge-banners" />
    <LinkRow label="View/Edit Challenges" href="/view-challenges" />
    <LinkRow label="View/Edit Featured Challenges" href="/challenge-examples" />
    <LinkRow label="Year In Review" onClick={openYearInReview} />
    <LinkRow label="Test Kavora Ads" href="/test-ads" />
    <LinkRow label="Test Billboards" href="/test-billboards" />
  </FormSection>,
  <FormSection title="Kavora Admin | Data">
    <LinkRow label="Super Category Admin" href="/super-category-admin" />
    <LinkRow label="Collection Category Admin" href="/collection-category-admin" />
    <LinkRow label="Collection Admin" href="/collection-admin" />
    <LinkRow
      label="Data Admin"
      note="Learning Library, Meditations, Assessments, Studio Workouts, Classic Kavora Workouts"
      href="/data-admin"
    />
    <LinkRow label="UI Translation Admin" href="/ui-translation-admin" />
    <LinkRow label="AI Audio Admin" href="/ai-audio-admin" />
  </FormSection>,
  <FormSection title="Kavora Admin | Test & Debug">
    <LinkRow label="Test Recommendations" href="/test-recommendations" />
    <LinkRow label="Test Workout Recommendations" href="/test-workout-recommendations" />
    <LinkRow label="View/Test Onboarding" href="/onboarding/primary" />
    {renderSettingSwitch({ label: 'Network Enabled', checked: isNetworkEnabled, onChange: switchNetwork })}
    <LinkRow label="Debug Info" href="/settings/debug-info" />
    <LinkRow label="View Step Logs Alpha" href="/steps" />
  </FormSection>,
];
