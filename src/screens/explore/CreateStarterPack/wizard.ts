import type { StarterPackRecord } from '@/api/records/StarterPackRecord';
import type { UserRecord } from '@/api/records/UserRecord';

const minMembers = 7;
export const maxMembers = 100;

export const categories = [
  'Crypto',
  'Programming',
  'Technology',
  'Memes',
  'TV/Movies',
  'Books',
  'Gaming',
  'Music',
  'Sports',
  'Art',
  'News',
  'Health',
  'Food',
  'Travel',
];

export type WizardState = {
  existingStarterPackId?: string;
  currentStep: 'Details' | 'Users';
  name: string;
  description: string;
  labels: string[];
  /** In the order they were added. */
  users: UserRecord[];
};

export type WizardAction =
  | { type: 'Next' | 'Back' }
  | { type: 'SetName'; name: string }
  | { type: 'SetDescription'; description: string }
  | { type: 'AddUser'; user: UserRecord }
  | { type: 'RemoveUser'; zun: number }
  | { type: 'AddLabel'; label: string };

export type StepProps = { state: WizardState; dispatch: (action: WizardAction) => void };

export const initialWizardState = (currentUser: UserRecord, pack?: StarterPackRecord): WizardState =>
  pack
    ? {
        existingStarterPackId: pack.id,
        currentStep: 'Users',
        name: pack.name,
        description: pack.description ?? '',
        labels: pack.labels ?? [],
        users: pack.items?.map(({ item }) => item) ?? [],
      }
    : { currentStep: 'Details', name: '', description: '', labels: [], users: [currentUser] };

export const reducer = (state: WizardState, action: WizardAction): WizardState => {
  switch (action.type) {
    case 'Next':
      return { ...state, currentStep: 'Users' };
    case 'Back':
      return { ...state, currentStep: 'Details' };
    case 'SetName':
      return { ...state, name: action.name };
    case 'SetDescription':
      return { ...state, description: action.description };
    case 'AddUser':
      if (state.users.some(({ zun }) => zun === action.user.zun)) return state;
      return { ...state, users: [...state.users, action.user] };
    case 'RemoveUser':
      return { ...state, users: state.users.filter(({ zun }) => zun !== action.zun) };
    case 'AddLabel':
      return { ...state, labels: [action.label] };
  }
};

export const hasDetails = ({ name, description }: WizardState) => !!name.trim() && !!description.trim();

export const canContinue = (state: WizardState) =>
  state.currentStep === 'Details'
    ? hasDetails(state)
    : state.users.length >= minMembers && state.users.length <= maxMembers;

export const memberHint = (count: number) => {
  if (count >= minMembers) return undefined;
  return `Select ${count === 1 ? `at least ${minMembers}` : `${minMembers - count} more`} to continue`;
};
