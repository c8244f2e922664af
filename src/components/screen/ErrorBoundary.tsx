import { Component, type ReactNode } from 'react';

type ErrorBoundaryProps = {
  children: ReactNode;
  /** What takes the place of the children; `reset` draws them again. */
  renderFailure: (error: unknown, reset: () => void) => ReactNode;
  /** Errors for which this is false pass on to the next boundary up. */
  accepts?: (error: unknown) => boolean;
  onError?: (error: unknown) => void;
};

type ErrorBoundaryState = { failure?: { error: unknown } };

export class ErrorBoundary extends Component<ErrorBoundaryProps, ErrorBoundaryState> {
  override state: ErrorBoundaryState = {};

  static getDerivedStateFromError(error: unknown): ErrorBoundaryState {
    return { failure: { error } };
  }

  /** Called for what the boundary shows itself, not for what it passes on. */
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
