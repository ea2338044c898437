/** The content data types in load order: a type may refer to items of the types before it. */
export const CONTENT_DATA_TYPES = [
  'exercises',
  'assessmentExercises',
  'workouts',
  'assessments',
  'meditations',
  'learningLibrary',
  'studioWorkouts',
  'collections',
  'collectionCategories',
  'superCategories',
  'uiTranslations',
] as const;

export type ContentDataType = (typeof CONTENT_DATA_TYPES)[number];

export type ContentEnvironment = 'prod' | 'beta' | 'alpha' | 'dev' | 'kids';

export type ContentCustomer = 'kavora' | 'norvale';

export type ExerciseTiming = 'default' | 'time' | 'rep';

/** One exercise of a workout as it is stored: which one, and how long or how often. */
export interface ExerciseWithOptions {
  slug: string;
  timing: ExerciseTiming;
  /** Repetitions, when counted. */
  repCount?: number;
  /** Seconds, when timed. */
  exerciseLength?: number;
}

/** What every content document carries. */
export interface ContentItem {
  id?: string;
  slug: string;
  name: string;
  description?: string;
  shortDescription?: string;
  /** Milliseconds; content of the future is locked. */
  releaseTimestamp?: number;
  dataType?: ContentDataType;
  isProd?: boolean;
  isBeta?: boolean;
  isAlpha?: boolean;
  isDev?: boolean;
  isKids?: boolean;
  /** The customers whose builds hold the item. */
  customKeys?: ContentCustomer[];
}

export interface ContentExercise extends ContentItem {
  category?: string;
  /** 1 beginner, 2 intermediate, 3 advanced. */
  difficulty?: number;
  equipmentType?: string;
  bodyPart?: string[];
  careArea?: string[];
  avoidanceAreas?: string[];
  stance?: string[];
  isLowImpact?: boolean;
  isHighImpact?: boolean;
  isQuiet?: boolean;
  isWarmup?: boolean;
  isCooldown?: boolean;
  isPushup?: boolean;
  /** The member changes sides halfway. */
  switchOption?: boolean;
  classification?: 'standard' | 'kids' | 'pt';
  aliases?: string[];
  progressionExercises?: string[];
  regressionExercises?: string[];
  /** Two positions of the exercise video in milliseconds: where it rests, and where it rests after a side change. */
  videoTiming?: number[];
}

/** An exercise as part of a workout: the record with the workout's own timing written over it. */
export type HydratedExercise = ContentExercise & Partial<Omit<ExerciseWithOptions, 'slug'>>;

type WorkoutLevel = 'beginner' | 'intermediate' | 'advanced';

/** What the member may change in a workout. */
export interface WorkoutAllowances {
  allowShuffle: boolean;
  allowRestBreaks: boolean;
  allowWarmup: boolean;
}

/** The fields that a stored workout and a served one share. */
interface WorkoutFields extends ContentItem, Partial<WorkoutAllowances> {
  category?: string;
  subCategory?: string;
  equipmentTypes?: string[];
  goals?: string[];
  difficulty?: number;
  classification?: 'standard' | 'kids';
  timingStyle?: string;
  recommendedAge?: string;
  recommendedCircuits?: Partial<Record<WorkoutLevel, number>>;
  recommendedWorkoutLengths?: Partial<Record<WorkoutLevel, number>>;
  recommendedLength?: number;
  lowImpact?: boolean;
  hasRestBreaks?: boolean;
  /** Seconds. */
  defaultExerciseLength?: number;
  /** MET value. */
  activityWeight?: number;
  activityMFP?: string;
  activityKey?: string;
  /** The kind of activity that the watch records. */
  appleActivityHK?: string;
  /** Set on the workouts of a goal plan. */
  plan?: string | boolean;
  exercisesWithOptions?: ExerciseWithOptions[];
  warmupExercisesWithOptions?: ExerciseWithOptions[];
  cooldownExercisesWithOptions?: ExerciseWithOptions[];
  avoidanceAreas?: string[];
  careAreas?: string[];
  bodyParts?: string[];
}

/** A workout as the builds deliver it: its exercises are slugs. */
export interface StoredWorkout extends WorkoutFields {
  exercises?: string[];
  warmupExercises?: string[];
  cooldownExercises?: string[];
  shuffledExercises?: string[];
}

/** A workout as the content client serves it: its exercises are records. */
export interface ContentWorkout extends WorkoutFields {
  exercises: HydratedExercise[];
  warmupExercises?: HydratedExercise[];
  cooldownExercises?: HydratedExercise[];
  shuffledExercises?: unknown;
}

/** A member's custom workout as the content client reads it; older records know only the slug list. */
export interface CustomWorkoutRecord extends Partial<WorkoutAllowances> {
  id?: string;
  name?: string | null;
  description?: string | null;
  /** Old records hold a number from 1 to 4. */
  category?: string | number;
  timingStyle?: string;
  workout?: string[];
  exercisesWithOptions?: ExerciseWithOptions[];
  deleted?: boolean;
}

export interface ContentMeditation extends ContentItem {
  /** Minutes, as typed by the editors. */
  duration?: string;
  subSection?: string;
  presentedBy?: string;
  writtenBy?: string;
  category?: string;
  activityKey?: string;
  activityWeight?: number;
  activityMFP?: string;
  equipmentTypes?: string[];
  goals?: string[];
  language?: string;
}

export interface LearningLibraryItem extends ContentItem {
  category?: string;
  mediaType: 'video' | 'article';
  subSection?: string;
  /** Minutes, as typed by the editors. */
  duration?: string;
  presentedBy?: string;
  writtenBy?: string;
  language?: string;
  /** The article's markup. */
  content?: string;
}

export interface StudioWorkout extends ContentItem {
  videoSource?: string;
  /** Text tracks for a video that holds none of its own. */
  captions?: { language: string; label: string; src: string }[];
  instructor?: string;
  /** A trainer's advice; the picture is a file's name. */
  tip?: { trainerImage: string; text: string };
  /** Minutes. */
  length?: number;
  category?: string;
  subCategory?: string;
  difficulty?: number;
  lowImpact?: boolean;
  activityKey?: string;
  activityWeight?: number;
  activityMFP?: string;
  equipmentTypes?: string[];
  avoidanceAreas?: string[];
  bodyParts?: string[];
  careAreas?: string[];
  goals?: string[];
  classification?: 'standard' | 'kids';
  recommendedAge?: string;
}

/** Camera assessments and their exercises; the assessments feature knows their further fields. */
interface ContentAssessment extends ContentItem {
  [field: string]: unknown;
}

export interface CollectionItemReference {
  slug: string;
  dataType?: ContentDataType;
  /** The text key of the heading above the item, in collections with sections. */
  subcollectionTranslationKey?: string;
}

export interface ContentCollection extends ContentItem {
  /** "challenge" for the month challenges. */
  collectionType?: string;
  collectionDataTypes?: ContentDataType[];
  collectionItems?: CollectionItemReference[];
  collectionItemSlugs?: string[];
  /** The items in order; an item that the content lacks leaves a hole. */
  collection?: (IndexedItem | undefined)[];
}

/** A collection category or a super category. */
export interface ContentCategory extends ContentItem {
  collectionSlugs?: string[];
  /** The members in order; one that the content lacks leaves a hole. */
  collections?: (IndexedItem | undefined)[];
}

/** A text of the interface: its key and the text in the language of the data set. */
interface UiTranslation {
  id: string;
  translation: string;
  slug?: string;
}

/** The served record of each data type. */
export interface ContentRecords {
  exercises: ContentExercise;
  assessmentExercises: ContentAssessment;
  workouts: ContentWorkout;
  assessments: ContentAssessment;
  meditations: ContentMeditation;
  learningLibrary: LearningLibraryItem;
  studioWorkouts: StudioWorkout;
  collections: ContentCollection;
  collectionCategories: ContentCategory;
  superCategories: ContentCategory;
  uiTranslations: UiTranslation;
}

/** An item as the slug index answers it: any searchable record, naming its type. */
export type IndexedItem = {
  [T in Exclude<ContentDataType, 'assessmentExercises' | 'uiTranslations'>]: ContentRecords[T] & { dataType: T };
}[Exclude<ContentDataType, 'assessmentExercises' | 'uiTranslations'>];

/** A loaded data type. */
export interface ContentTypeEntry<Item> {
  /** The items in the order of the build; a copy that callers may sort. */
  data: Item[];
  get(): Item[];
  get(slug: string): Item | undefined;
}

export interface ContentPlan {
  slug: string;
  name?: string;
  description?: string;
  /** A file among the asset bucket's trainers, or a whole address. */
  trainerImage?: string;
  /** In the order in which they are done. */
  workouts?: { slug: string; name?: string }[];
  [field: string]: unknown;
}

export interface ContentGoal {
  slug: string;
  plans?: ContentPlan[];
  [field: string]: unknown;
}

/** Where the content client finds its services. */
export interface ContentAddresses {
  realtimeDatabase: string;
  cloudFunctions: string;
  contentApi: string;
  plans: string;
  oldContentApi: string;
  /** Answers the version maps of the environment "dev". */
  developmentVersions: string;
}
