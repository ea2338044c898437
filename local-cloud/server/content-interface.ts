/*
 * Answers the requests of the content interface by comparing the path with one known address after
 * another. Goals and shared workouts come from the publisher, members' workouts from Firestore,
 * and links of TVs go on to linkTv. A client can ask for the signed addresses first and then fetch
 * the goals from the one it is given. What fits no address gets a 404.
 */
import { deflateSync } from 'node:zlib';
import type { Firestore } from 'firebase-admin/firestore';
import { deployment } from '../../src/global/deployment/deployment';
import { isSupportedLanguage } from '../../src/global/translations/languages';
import type { CloudServices } from '../cloud';
import { findCustomWorkout } from '../functions/get-custom-workout';
import type { ContentPublisher } from '../published-content/publisher';
import { type Handler, json } from './http';
import { linkTv, TV_LINK_PATH } from './tv-link';

const { contentApiBaseUrl } = deployment.emulators;

/** The content interface: addresses of compressed data sets, the goal plans, workouts shared in earlier days, TVs. */
export function contentInterfaceHandler(content: ContentPublisher, services: CloudServices): Handler {
  return async (request) => {
    const { path, query, headers } = request;
    const locale = query.get('locale');
    // A missing or unsupported locale falls back to English.
    const language = isSupportedLanguage(locale) ? locale : 'en';
    const goals = content.goals[language] ?? [];
    const plans = () => goals.flatMap((goal) => goal.plans ?? []);
    // '/v2/plans/strength' gives 'strength'; without a match planSlug is undefined.
    const [, planSlug] = path.match(/^\/v2\/plans\/([^/]+)$/) ?? [];

    if (path === '/v1/customers/get_signed_urls') {
      if (headers['api-public-key'] !== deployment.contentApiPublicKey) return json({ error: 'Unknown key.' }, 401);
      return json({ goals: `${contentApiBaseUrl}/data/goals?locale=${language}` });
    }
    if (path === '/data/goals') {
      // Deflated and then sent as base64 text, so a client decodes first and inflates second.
      const compressed = deflateSync(JSON.stringify(goals));
      return { headers: { 'Content-Type': 'text/plain' }, body: compressed.toString('base64') };
    }
    if (path === '/v2/plans') return json(plans());
    if (planSlug) return found(plans().find((plan) => plan.slug === planSlug));
    if (path === '/workouts') {
      // The older sharing knew our workouts by their slugs, and those of members by their ids.
      const id = query.get('s') ?? '';
      return found(content.findSharedWorkout(id) ?? (await findMembersWorkout(services.firestore, id)));
    }
    if (path.startsWith(TV_LINK_PATH)) return linkTv(request, services);
    return found(undefined);
  };
}

async function findMembersWorkout(firestore: Firestore, id: string) {
  const workout = await findCustomWorkout(firestore, id);
  // An absent workout passes through as it is, and found turns it into a 404.
  return workout && { name: workout.name, description: workout.description, exercises: workout.workout };
}

const found = (record: unknown) => (record ? json(record) : json({ error: 'There is no such record.' }, 404));
