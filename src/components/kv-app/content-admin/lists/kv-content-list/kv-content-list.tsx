/*
 * Shows the live documents of one data type, with everything specific to that type supplied by the
 * kind object. The listener fills the documents, and each render derives the visible rows from
 * them by search hits, environment, customer and sort order. The search bar and the deployment bar
 * report changes as events, which go through one method that also switches filtering back on.
 * Editing and the other row actions are handed back to the kind.
 */
import { Component, h, Prop, State } from '@stencil/core';
import type { ContentRow } from '../../../../../global/content-administration/content-docs';
import {
  type CustomerFilter,
  DEFAULT_CUSTOMER,
  ENV_LABEL_BY_ENV,
  type EnvironmentFilter,
} from '../../../../../global/content-administration/environments';
import { matchesAdminListFilter } from '../../../../../global/content-administration/list-filter';
import { PageReads } from '../../../../../global/pages/page-reads';
import { SelectField } from '../../../../shared/inputs/form/form';
import { renderAddFab } from '../../../../shared/lists/add-fab';
import { renderFoundRows } from '../../kit/list-parts';
import type { ListKind, RowButton } from './list-kind';

/**
 * Used where the kind names no search keys of its own.
 */
const SEARCH_KEYS = ['name', 'slug', 'description', 'shortDescription'];

/** Pixels, as in the styles. */
const ROW_HEIGHT = 84;

/** Everything below a list page's header: the live documents of one data type, to filter, edit and deploy. */
@Component({ tag: 'kv-content-list', styleUrls: ['../../kit/staff-list/staff-list.css', 'kv-content-list.css'] })
export class KvContentList {
  /** Which list it is. It doesn't change. */
  @Prop() kind!: ListKind;

  /**
   * Undefined until the first answer, which tells waiting from an empty collection.
   */
  @State() documents?: ContentRow[];

  /**
   * The rows the search last let through. Each answer of the listener resets it to all rows.
   */
  @State() searchHits: ContentRow[] = [];

  /**
   * Only a fallback: componentWillLoad puts the kind's own first environment here if it has one.
   */
  @State() selectedEnvironment: EnvironmentFilter = 'alpha';

  @State() selectedCustomer: CustomerFilter = DEFAULT_CUSTOMER;

  @State() sortOption?: string;

  /**
   * While false, every document is shown, whatever the search, environment and customer say.
   */
  @State() isFiltered = true;

  private reads = new PageReads(this);

  /**
   * Hits are replaced together with the documents, so that filtering doesn't compare new rows with
   * hits from the old ones. For a kind with showsAllAfterChange each answer also turns filtering
   * off, so a draft just saved stays visible although it carries no environment flag yet.
   */
  connectedCallback() {
    const { dataType, listen, showsAllAfterChange } = this.kind;
    this.reads.live<ContentRow[]>(dataType, listen, (rows) => {
      this.documents = rows;
      this.searchHits = rows;
      this.isFiltered = !showsAllAfterChange;
    });
  }

  /**
   * Stencil calls this once, before the first render. A kind must either leave out its sort
   * options or give at least one, since the first is read without a check.
   */
  componentWillLoad() {
    this.selectedEnvironment = this.kind.firstEnvironment ?? this.selectedEnvironment;
    this.sortOption = this.kind.sortOptions?.[0].value;
  }

  disconnectedCallback() {
    this.reads.end();
  }

  /**
   * Touching one filter puts all three back in force, not just the one that changed.
   */
  private filterBy(filter: Partial<Pick<KvContentList, 'searchHits' | 'selectedEnvironment' | 'selectedCustomer'>>) {
    Object.assign(this, filter);
    this.isFiltered = true;
  }

  private shownRows(): ContentRow[] {
    const { documents = [], searchHits, selectedEnvironment, selectedCustomer } = this;
    // The filter makes a new array even when it lets everything through. The sort below works in
    // place and relies on this: otherwise it would reorder the documents, which the search bar and
    // the deployment bar also receive.
    const rows = documents.filter(
      (row) => !this.isFiltered || matchesAdminListFilter(row, searchHits, selectedEnvironment, selectedCustomer),
    );
    const order = this.kind.sortOptions?.find(({ value }) => value === this.sortOption);
    return order ? rows.sort(order.compare) : rows;
  }

  /** A search brings them back, and would hide a new draft without a word. */
  private describeFilters(): string {
    const { selectedEnvironment: environment, selectedCustomer: customer } = this;
    // A choice of "all" yields false and is dropped, so the note names only the filters that
    // narrow the list. With "all" for both it is an empty string.
    const filters = [
      environment !== 'all' && `flagged for ${ENV_LABEL_BY_ENV[environment]}`,
      customer !== 'all' && `meant for ${customer}`,
    ].filter(Boolean);
    return filters.length ? `Only what is ${filters.join(' and ')} is shown.` : '';
  }

  /**
   * Called without a row by the add button, which asks the kind for a new document. The customer
   * is read at the click, so it is the one chosen at that moment.
   */
  private edit = (row?: ContentRow) => this.kind.edit(row, this.selectedCustomer);

  private renderRow = (row: ContentRow) => {
    const { leadingButtons = [], trailingButtons = [], editsOnRowClick, ...kind } = this.kind;
    const buttons = [...leadingButtons, { icon: 'pencil', label: 'Edit', run: this.edit }, ...trailingButtons];
    const name = row.name || row.slug || 'Without a name';
    // Without stopPropagation the click would also reach the row, and on kinds that edit on a row
    // click the editor would open besides the button's own action.
    const press = (click: Event, { run }: RowButton) => {
      click.stopPropagation();
      run(row);
    };
    // A window's rows hold no state, and filling them anew after a search costs far less than making them again.
    const key = kind.isWindowed ? undefined : row.id;
    return (
      // biome-ignore lint/a11y: the row's edit button does the same
      <div key={key} class={{ row: true, opens: !!editsOnRowClick }} onClick={() => editsOnRowClick && this.edit(row)}>
        {kind.renderPictures?.(row)}
        <div class="text">
          <div class="name">
            {name}
            <span class="kv-quiet">{kind.renderNote?.(row)}</span>
          </div>
          <env-chips baseItem={row} />
        </div>
        {kind.renderExtra?.(row)}
        <div class="buttons">
          {buttons.map((button) => (
            <ion-button fill="clear" aria-label={`${button.label} ${name}`} onClick={(click) => press(click, button)}>
              <ion-icon slot="icon-only" name={button.icon} aria-hidden="true" />
            </ion-button>
          ))}
        </div>
      </div>
    );
  };

  render() {
    const { dataType, searchKeys = SEARCH_KEYS, sortOptions, isWindowed } = this.kind;
    const rows = this.shownRows();
    // Before the first answer the rows are an empty array, which would pass for "nothing found";
    // items therefore stays undefined until documents exist.
    const list = {
      items: this.documents && rows,
      reads: this.reads,
      renderItem: this.renderRow,
      filterNote: this.describeFilters(),
    };
    return (
      <ion-content>
        <div class="kv-staff-list">
          <kv-firestore-data-deployment
            dataType={dataType}
            deploymentDataForValidation={this.documents}
            onEnvironmentChanged={({ detail }) => this.filterBy({ selectedEnvironment: detail })}
            onCustomerChanged={({ detail }) => this.filterBy({ selectedCustomer: detail })}
          />
          <div class="finding">
            <kv-searchbar
              list={this.documents}
              searchKeys={searchKeys}
              resultsCount={rows.length}
              onFilteredListChanged={({ detail }) => this.filterBy({ searchHits: detail as ContentRow[] })}
            />
            {sortOptions && (
              <SelectField
                label="Sort By"
                value={this.sortOption}
                options={sortOptions.map(({ value, label }) => [value, label] as const)}
                onChange={(option) => (this.sortOption = option)}
              />
            )}
          </div>
          <div class="rows">{renderFoundRows({ ...list, rowHeight: isWindowed ? ROW_HEIGHT : undefined })}</div>
        </div>
        {renderAddFab('Add', () => this.edit())}
      </ion-content>
    );
  }
}
