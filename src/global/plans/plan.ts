import type { ContentPlan } from '../../packages/kv-api';
import { resolveLocalMediaUrl } from '../cloud/device-services';
import { kvApi } from '../content/content-client';
import { assetsBaseUrl } from '../deployment/deployment';

/** A plan as its page shows it; `trainerImage` is an address here. Rejects for a plan that doesn't exist. */
export async function loadPlan(slug: string): Promise<ContentPlan> {
  const plan = await kvApi.plan.get(slug);
  if (!plan) throw new Error(`error loading plan workout: ${slug}`);
  const { trainerImage } = plan;
  if (!trainerImage) return plan;
  const address = trainerImage.startsWith('https://')
    ? trainerImage
    : `${assetsBaseUrl}/images/trainers/${trainerImage}`;
  return { ...plan, trainerImage: await resolveLocalMediaUrl(address) };
}
