import React from 'react';
import { View } from 'react-native';
import type { LeavingProps } from './Leaving';

/** In a browser a copy of it goes. Who wants little motion, as tests do, sees none. */
export class Leaving extends React.Component<LeavingProps> {
  private place = React.createRef<View>();

  componentWillUnmount() {
    const place = this.place.current as unknown as HTMLElement | null;
    // What sinks is copied with the ground that it lies on.
    if (!place?.offsetWidth || this.props.sinks || matchMedia('(prefers-reduced-motion: reduce)').matches) return;
    const copy = place.cloneNode(true) as HTMLElement;
    copy.inert = true;
    copy.ariaHidden = 'true';
    Object.assign(copy.style, { position: 'fixed', inset: 0 });
    document.body.append(copy);
    const copies = copy.querySelectorAll('*');
    place.querySelectorAll('*').forEach(({ scrollTop }, index) => scrollTop && copies[index]?.scrollTo(0, scrollTop));
    const timing = { duration: 180, easing: 'ease-in', fill: 'forwards' } as const;
    copy.querySelector('[data-sinks]')?.animate({ transform: 'translateY(320px)' }, timing);
    copy.animate({ opacity: 0 }, timing).onfinish = () => copy.remove();
  }

  render() {
    const { sinks, ...view } = this.props;
    return <View ref={this.place} {...view} {...(sinks && { dataSet: { sinks } })} />;
  }
}
