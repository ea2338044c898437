import { Component, h, Prop } from '@stencil/core';
import type { ContentDocBase } from '../../../../../global/content-administration/content-doc';
import {
  type DeployedContent,
  deployedContentStore,
  isDeployed,
} from '../../../../../global/content-administration/deployed-content';
import {
  DEPLOY_ENVIRONMENTS,
  ENV_FLAG_BY_ENV,
  ENV_LABEL_BY_ENV,
} from '../../../../../global/content-administration/environments';

const COLORS = { alpha: 'primary', beta: 'secondary', prod: 'warning' };

/** A chip for each environment that a document is flagged for: coloured once the build there holds it, else grey. */
@Component({ tag: 'env-chips', styleUrl: 'env-chips.css' })
export class EnvChips {
  /** The document, with its `dataType`. */
  @Prop() baseItem?: ContentDocBase;

  /** What the builds hold; unless given, what `deployedContentStore` knows. */
  @Prop() allKvApi?: DeployedContent;

  render() {
    const item = this.baseItem ?? {};
    const content = this.allKvApi ?? deployedContentStore.state.allKvApi;
    return DEPLOY_ENVIRONMENTS.filter((env) => item[ENV_FLAG_BY_ENV[env]]).map((env) => {
      const isBuilt = isDeployed(item, env, content);
      const state = `${ENV_LABEL_BY_ENV[env]}: ${isBuilt ? 'deployed' : 'not deployed yet'}`;
      return (
        <span
          key={env}
          class={isBuilt ? `deployed ion-color-${COLORS[env]}` : ''}
          role="img"
          aria-label={state}
          title={state}
        >
          {ENV_LABEL_BY_ENV[env]}
        </span>
      );
    });
  }
}
