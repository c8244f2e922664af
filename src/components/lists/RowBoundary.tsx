import { Component, type ReactNode } from 'react';
import { isApiTokenAuthError } from '@/api/client/apiErrors';
import { trackError } from '@/errors/trackError';

type RowBoundaryProps = {
  /** Not React's `key`, which would remount the row each time a list recycles it. */
  rowKey: string;
  children: ReactNode;
};

/** `rowKey` is unknown until the failure has been committed. */
type RowBoundaryState = { failure?: { error: unknown; rowKey?: string } };

/** Reports a row that throws and renders nothing in its place, until it is given another row. */
export class RowBoundary extends Component<RowBoundaryProps, RowBoundaryState> {
  override state: RowBoundaryState = {};

  static getDerivedStateFromError(error: unknown): RowBoundaryState {
    return { failure: { error } };
  }

  static getDerivedStateFromProps({ rowKey }: RowBoundaryProps, { failure }: RowBoundaryState) {
    return failure?.rowKey !== undefined && failure.rowKey !== rowKey ? { failure: undefined } : null;
  }

  override componentDidCatch(error: unknown) {
    const { rowKey } = this.props;
    trackError(error, { rowKey });
    this.setState({ failure: { error, rowKey } });
  }

  override render() {
    const { failure } = this.state;
    if (!failure) return this.props.children;
    // This error affects the whole account and has its own boundary at the root.
    if (isApiTokenAuthError(failure.error)) throw failure.error;
    return null;
  }
}
