import React from 'react';
import { reportFault } from '@/core/reportFault';

interface Props {
  /** What is in it, for the report. */
  name: string;
  /** What stands in its place when it can't be drawn. `again` draws it anew. */
  instead: (again: () => void) => React.ReactNode;
  children: React.ReactNode;
}

/** A fault stays where it arose: the rest of the app goes on. */
export class FaultBoundary extends React.Component<Props, { broken: boolean; attempt: number }> {
  state = { broken: false, attempt: 0 };

  static getDerivedStateFromError = () => ({ broken: true });

  override componentDidCatch(error: unknown): void {
    reportFault(error, this.props.name);
  }

  private again = () => this.setState(({ attempt }) => ({ broken: false, attempt: attempt + 1 }));

  render() {
    if (this.state.broken) return this.props.instead(this.again);
    return <React.Fragment key={this.state.attempt}>{this.props.children}</React.Fragment>;
  }
}
