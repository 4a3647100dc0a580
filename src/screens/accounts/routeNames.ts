/** Screens that the accounts' menus open by name. An entry is offered only while its route is registered. */
export const RouteName = {
  EditAccount: 'EditAccount',
  SelectSecurity: 'SelectSecurityScreen',
  AddTransaction: 'AddTransactionScreen',
  BulkEditOwnership: 'BulkEditAccountOwnershipModal',
  BulkEditBusinessEntity: 'BulkEditAccountBusinessEntityModal',
  InstitutionSettings: 'InstitutionSettingsScreen',
  ContactSupport: 'ContactSupportScreen',
  AppleCardHowTo: 'AppleCardHowToScreen',
} as const;
