import type { ContentDataType } from '../../src/packages/kv-api/records';
import { type ContentAudience, type StoredContentItem, selectContent, translateContent } from './content-list';

interface Build {
  version: number;
  items: StoredContentItem[];
}

/** The builds of every data type, customer and environment, as browsers ask for them. */
export class ContentBuilds {
  private readonly builds = new Map<string, Build[]>();

  /** Makes a build of the documents that are released for the audience. */
  add(dataType: ContentDataType, audience: ContentAudience, version: number, items: StoredContentItem[]): void {
    const key = keyOf(dataType, audience);
    const others = (this.builds.get(key) ?? []).filter((build) => build.version !== version);
    const build = { version, items: selectContent(items, audience) };
    this.builds.set(
      key,
      [...others, build].sort((a, b) => b.version - a.version),
    );
  }

  /**
   * The newest build up to the version, in a language. A customer's single version counts for all types, of which
   * usually only some were built anew; hence "up to".
   */
  get(dataType: ContentDataType, audience: ContentAudience, version: number, language: string) {
    const build = this.builds.get(keyOf(dataType, audience))?.find((candidate) => candidate.version <= version);
    return build && translateContent(build.items, dataType, language);
  }
}

const keyOf = (dataType: ContentDataType, { customer, environment }: ContentAudience) =>
  [customer, dataType, environment].join(':');
