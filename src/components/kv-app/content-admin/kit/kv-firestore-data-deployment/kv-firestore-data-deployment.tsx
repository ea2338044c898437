/*
 * Lets staff pick an environment and a customer, tells the surrounding page of each choice by
 * event, and turns the pair into one deploy button. `offer` derives the button's label and target
 * from the two choices and the version numbers that `loadVersions` keeps in state. A click hands
 * the target and the documents to `offerDeployment`, which does the rest.
 */
import { Component, Event, type EventEmitter, h, Prop, State, Watch } from '@stencil/core';
import { kvApi } from '../../../../../global/content/content-client';
import type { ContentDocBase } from '../../../../../global/content-administration/content-doc';
import {
  nextVersion,
  readCustomerDataVersions,
  readDataVersions,
  type Versions,
} from '../../../../../global/content-administration/data-versions';
import type { DeployTarget } from '../../../../../global/content-administration/deploy-content';
import { loadDeployedContentSets } from '../../../../../global/content-administration/deployed-content';
import {
  type CustomerFilter,
  DEFAULT_CUSTOMER,
  type EnvironmentFilter,
} from '../../../../../global/content-administration/environments';
import { type ContentDataType, contentCustomerKeys } from '../../../../../packages/kv-api';
import { SelectField } from '../../../../shared/inputs/form/form';
import { offerDeployment } from './offer-deployment';

const ENVIRONMENTS: [EnvironmentFilter, string][] = [
  ['all', 'All'],
  ['prod', 'Production'],
  ['beta', 'Beta'],
  ['alpha', 'Alpha'],
];

const CUSTOMERS: [CustomerFilter, string][] = [
  ['all', 'All'],
  ...contentCustomerKeys.map((key): [CustomerFilter, string] => [key, key]),
];

/** Chooses the environment and the customer that a list shows, and publishes its data type there. */
@Component({
  tag: 'kv-firestore-data-deployment',
  styleUrls: ['../../../../shared/inputs/form/form.css', 'kv-firestore-data-deployment.css'],
})
export class KvFirestoreDataDeployment {
  /** What is deployed. */
  @Prop() dataType!: ContentDataType;

  /** All documents of the type, whose slugs are checked first. Until they are known nothing can be deployed. */
  @Prop() deploymentDataForValidation?: readonly ContentDocBase[];

  /**
   * The events fire only on a choice, so a page that filters by them isn't told of this starting
   * value or the customer's.
   */
  @State() environment: EnvironmentFilter = 'alpha';

  @State() customer: CustomerFilter = DEFAULT_CUSTOMER;

  @State() oldVersion?: Versions | null;

  @State() oldCustomerVersions?: Versions | null;

  /** Another environment was chosen. */
  @Event() environmentChanged!: EventEmitter<EnvironmentFilter>;

  /** Another customer was chosen. */
  @Event() customerChanged!: EventEmitter<CustomerFilter>;

  componentWillLoad() {
    // Neither promise is returned, so the first drawing doesn't wait for them.
    void loadDeployedContentSets();
    void this.loadVersions();
  }

  /** For the button's label only: a deployment reads its number again. */
  @Watch('dataType')
  async loadVersions() {
    const { dataType } = this;
    // The numbers in the loaded content fill the label until the read below answers. The key is
    // built from the type: `workouts` would give `workoutsVersions`.
    this.oldVersion = kvApi?.[`${dataType}Versions`];
    this.oldCustomerVersions = kvApi?.customerDataVersions;
    // If either read fails, `current` is undefined and both numbers from the loaded content stay.
    const current = await Promise.all([readDataVersions(dataType), readCustomerDataVersions()]).catch(console.warn);
    // The type may have changed during the read. A late answer for the former one is dropped, as
    // the watcher has started another read.
    if (current && dataType === this.dataType) [this.oldVersion, this.oldCustomerVersions] = current;
  }

  private chooseEnvironment = (environment: EnvironmentFilter) => {
    this.environment = environment;
    this.environmentChanged.emit(environment);
  };

  private chooseCustomer = (customer: CustomerFilter) => {
    this.customer = customer;
    this.customerChanged.emit(customer);
  };

  private offer(): { label: string; target?: DeployTarget } {
    const { dataType, customer, environment } = this;
    // The order of the cases matters: a customer must be known first, since only the default
    // customer needs a single environment as well.
    if (customer === 'all') return { label: 'Select Customer To Deploy Data' };
    // "All" becomes `prod` here, which takes effect only for a customer other than the default.
    // With the default customer, "all" returns further down without a target, so the button stays
    // disabled.
    const target = { dataType, customer, environment: environment === 'all' ? 'prod' : environment };
    if (customer !== DEFAULT_CUSTOMER) {
      // These versions are looked up by customer, those of the default customer by environment.
      return { label: `Deploy ${customer} version ${nextVersion(this.oldCustomerVersions, customer)}`, target };
    }
    if (environment === 'all') return { label: 'Select Environment To Deploy Data' };
    return { label: `Deploy ${dataType} ${environment} version ${nextVersion(this.oldVersion, environment)}`, target };
  }

  render() {
    const { label, target } = this.offer();
    // An empty list counts as known and enables the button; only undefined keeps it disabled.
    const documents = this.deploymentDataForValidation;
    return [
      <ion-button
        expand="block"
        color={target ? 'danger' : 'primary'}
        disabled={!target || !documents}
        onClick={() => target && documents && offerDeployment(target, documents)}
      >
        {label}
      </ion-button>,
      <SelectField
        label="Environment"
        value={this.environment}
        options={ENVIRONMENTS}
        onChange={this.chooseEnvironment}
      />,
      <SelectField label="Customer" value={this.customer} options={CUSTOMERS} onChange={this.chooseCustomer} />,
    ];
  }
}
