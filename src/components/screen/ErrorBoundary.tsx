import { Component, type ReactNode } from 'react';

type ErrorBoundaryProps = {
  children: ReactNode;
  /** Rendered instead of the children; `reset` remounts them. */
  renderFailure: (error: unknown, reset: () => void) => ReactNode;
  /** Errors for which this returns false are rethrown to the next boundary. */
  accepts?: (error: unknown) => boolean;
  onError?: (error: unknown) => void;
};

type ErrorBoundaryState = { failure?: { error: unknown } };

export class ErrorBoundary extends Component<ErrorBoundaryProps, ErrorBoundaryState> {
  override state: ErrorBoundaryState = {};

  static getDerivedStateFromError(error: unknown): ErrorBoundaryState {
    return { failure: { error } };
  }

  /** Called only for errors that this boundary handles, not those it rethrows. */
  override componentDidCatch(error: unknown) {
    this.props.onError?.(error);
  }

  reset = () => this.setState({ failure: undefined });

  override render() {
    const { failure } = this.state;
    if (!failure) return this.props.children;
    if (this.props.accepts?.(failure.error) === false) throw failure.error;
    return this.props.renderFailure(failure.error, this.reset);
  }
}
