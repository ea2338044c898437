import { Component } from '@stencil/core';

/** Lays out `DetailCard`s: the facts about a workout, a meditation or an exercise. */
@Component({ tag: 'kv-detail-cards', styleUrl: 'kv-detail-cards.css' })
export class KvDetailCards {}
