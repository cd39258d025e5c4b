import React from 'react';
import type { LayoutChangeEvent, ScrollView } from 'react-native';
import { space } from './theme';

/** A field of a form that is empty or holds what can't be, and what the user is told of it. */
export interface WrongField {
  field: string;
  message: string;
}

/**
 * Where the fields of a form lie in its page, so that the one that is wrong can be shown:
 *
 *     <Page scroll scrollRef={this.places.page}>
 *       <View onLayout={this.places.note('name')}>…
 */
export class FieldPlaces {
  readonly page = React.createRef<ScrollView>();
  private tops: Record<string, number> = {};

  note =
    (field: string) =>
    ({ nativeEvent }: LayoutChangeEvent): void =>
      void (this.tops[field] = nativeEvent.layout.y);

  show(field: string): void {
    this.page.current?.scrollTo({ y: (this.tops[field] ?? 0) - space.l });
  }
}
