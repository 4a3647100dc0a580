// One factory for each type of the schema: `mockAccount({ displayName: 'Checking' })`. For tests and stories only.
export * from '../generated/factories';
