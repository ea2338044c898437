import { type ContentDataRequest, loadCurrentBuild } from './content-data';
import { whenAllAnswered } from './content-versions';
import { PATIENCE, within } from './patience';
import type { ContentDataType } from './records';
import { readOtherLanguage } from './stored-content';

/** Without these there is nothing to do here. At a first start, another type that gets no answer keeps nobody out. */
export const ESSENTIAL: readonly ContentDataType[] = ['exercises', 'workouts', 'uiTranslations'];

/** What there is of a data type: its current build, or what stands in for it. */
export interface ContentInHand {
  items: unknown[];
  language: string;
}

/** All data types on their way to their current builds. */
export class ContentLoad {
  readonly inHand = new Map<ContentDataType, ContentInHand>();
  /** Each ends with whether the current build is in hand. */
  readonly arrivals: ReadonlyMap<ContentDataType, Promise<boolean>>;

  constructor(private readonly requests: readonly ContentDataRequest[]) {
    this.arrivals = new Map(requests.map((request) => [request.dataType, this.arrive(request)]));
  }

  private async arrive(request: ContentDataRequest): Promise<boolean> {
    const items = await loadCurrentBuild(request);
    if (items) this.inHand.set(request.dataType, { items, language: request.language });
    return !!items;
  }

  /** Ends when every type is in hand, as far as it can be had. */
  async all(): Promise<void> {
    await Promise.all(this.arrivals.values());
    await Promise.all(this.requests.map((request) => this.findStandIn(request)));
  }

  /**
   * Ends when a first screen can be drawn. A slow download is waited out only for what is essential and has no stand-in,
   * and on a silent line what the device holds will do. Nobody waits for the first lessons: they come from a database
   * that may be silent, and no first screen shows any.
   */
  async enough(hasLessons: boolean): Promise<void> {
    const [{ stored, versions }] = this.requests;
    const isSilent = !!stored.items && !(await within(PATIENCE.versionsWithContent, whenAllAnswered(versions)));
    const patience = isSilent ? 0 : PATIENCE.dispensable;
    const isEssential = ({ dataType }: ContentDataRequest) => ESSENTIAL.includes(dataType);
    const begin = async (request: ContentDataRequest) => {
      const { dataType, stored } = request;
      if (!isEssential(request) && !stored.items) {
        await this.findStandIn(request);
        if (!this.inHand.has(dataType)) await essentials;
      }
      const arrival = this.arrivals.get(dataType)!;
      await within(dataType === 'learningLibrary' && !hasLessons ? 0 : patience, arrival);
      await this.findStandIn(request);
      if (isEssential(request) && !this.inHand.has(dataType)) await arrival;
    };
    const essentials: Promise<unknown> = Promise.all(this.requests.filter(isEssential).map(begin));
    await Promise.all([essentials, ...this.requests.filter((request) => !isEssential(request)).map(begin)]);
  }

  /** Another language is better than an application that can't start: a member may have changed it without a network. */
  private async findStandIn(request: ContentDataRequest): Promise<void> {
    const { dataType, language, stored } = request;
    if (this.inHand.has(dataType)) return;
    const found = stored.items ? { ...stored, language } : await readOtherLanguage(request);
    // The current build may have come meanwhile.
    if (found.items && !this.inHand.has(dataType)) this.inHand.set(dataType, found as ContentInHand);
  }
}
