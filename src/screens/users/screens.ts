/*
 * Collects the user-related screens into one table that maps a route name to a function returning
 * the screen component. The modules are all imported up front, but each component is read only
 * when its function is called. That keeps the table usable if a screen module is still being
 * evaluated when this one runs, as happens with circular imports.
 */
import type { ScreenTable } from '@/components/screen/buildScreen';
import { AddENSUsernameScreen } from './AddENSUsername/AddENSUsernameScreen';
import { ConnectAddressScreen } from './ConnectAddress/ConnectAddressScreen';
import { ConnectedAccountsScreen } from './ConnectedAccounts/ConnectedAccountsScreen';
import { ConnectedAddressesScreen } from './ConnectedAddresses/ConnectedAddressesScreen';
import { ContactsUsersScreen } from './ContactsUsers/ContactsUsersScreen';
import { EditBioScreen } from './EditBio/EditBioScreen';
import { EditDisplayNameScreen } from './EditDisplayName/EditDisplayNameScreen';
import { EditEmailScreen } from './EditEmail/EditEmailScreen';
import { EditLocationScreen } from './EditLocation/EditLocationScreen';
import { EditPfpScreen } from './EditPfp/EditPfpScreen';
import { EditProfileScreen } from './EditProfile/EditProfileScreen';
import { BroadcastingChangeRecoveryAddressScreen } from './EditRecoveryAddress/BroadcastingChangeRecoveryAddressScreen';
import { EditRecoveryAddressScreen } from './EditRecoveryAddress/EditRecoveryAddressScreen';
import { EditUsernameScreen } from './EditUsername/EditUsernameScreen';
import { FollowsScreen } from './Follows/FollowsScreen';
import { LeastInteractedWithFollowingScreen } from './Follows/LeastInteractedWithFollowingScreen';
import { LocationUsersScreen } from './LocationUsers/LocationUsersScreen';
import { CurrentUserScreen, UserScreen } from './User/UserScreen';
import { UserQualityScreen } from './UserQuality/UserQualityScreen';

/**
 * Keys are the route names, so renaming one also means changing the places that navigate to it;
 * UserQuality, for example, is the same name its screen gives to buildScreen. Using satisfies
 * checks the entries against ScreenTable while keeping the exact keys and component types for
 * whoever derives types from this object.
 */
export const usersScreens = {
  AddENSUsername: () => AddENSUsernameScreen,
  BroadcastingChangeRecoveryAddress: () => BroadcastingChangeRecoveryAddressScreen,
  ConnectAddress: () => ConnectAddressScreen,
  ConnectedAccounts: () => ConnectedAccountsScreen,
  ConnectedAddresses: () => ConnectedAddressesScreen,
  ContactsUsers: () => ContactsUsersScreen,
  EditBio: () => EditBioScreen,
  EditDisplayName: () => EditDisplayNameScreen,
  EditEmail: () => EditEmailScreen,
  EditLocation: () => EditLocationScreen,
  EditPfp: () => EditPfpScreen,
  EditProfile: () => EditProfileScreen,
  EditRecoveryAddress: () => EditRecoveryAddressScreen,
  EditUsername: () => EditUsernameScreen,
  Follows: () => FollowsScreen,
  LeastInteractedWithFollowing: () => LeastInteractedWithFollowingScreen,
  LocationUsers: () => LocationUsersScreen,
  // Both this entry and CurrentUser come from the same module but are separate components.
  User: () => UserScreen,
  CurrentUser: () => CurrentUserScreen,
  UserQuality: () => UserQualityScreen,
} satisfies ScreenTable;
