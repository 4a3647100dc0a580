/**
 * A Babel plugin for release builds. The generated module holds every document of the API; this points each import
 * at the module of that one value, so a document ships only if it is used, and loads with the screen that uses it.
 */
module.exports = ({ types }) => ({
  name: 'import-graphql-values',
  visitor: {
    'ImportDeclaration|ExportNamedDeclaration'(path) {
      const { source, specifiers, importKind, exportKind } = path.node;
      if (!source || (importKind ?? exportKind) === 'type') return;

      // The generator's own plugin replaces each call of `gql` by an import of its document.
      if (path.isImportDeclaration() && /\/gql$/.test(source.value)) return path.remove();
      if (!/\/generated\/graphql$/.test(source.value)) return;

      const values = specifiers.filter((specifier) => (specifier.importKind ?? specifier.exportKind) !== 'type');
      path.replaceWithMultiple(
        values.map((specifier) => {
          const from = types.stringLiteral(`@common/generated/values/${(specifier.imported ?? specifier.local).name}`);
          return path.isImportDeclaration()
            ? types.importDeclaration([specifier], from)
            : types.exportNamedDeclaration(null, [specifier], from);
        }),
      );
    },
  },
});
