/**
 * Each folder may import only from the folders above it, and from config.
 * A new shared piece belongs in the lowest folder whose neighbours need it.
 */
const LAYERS = [
  'src/shared',
  'src/pagestack',
  'src/platform',
  'src/api',
  'src/ui',
  'src/state',
  'src/navigation',
  'src/account',
  'src/chat/engine',
  'src/payments',
  'src/commerce',
  'src/rituals',
  'src/chat/page',
  'src/reports',
  'src/home',
  'src/app',
]

// Tokens are plain tables without imports of their own: every layer may read them.
const OPEN_TO_ALL = '^src/ui/tokens/'

/**
 * Each folder but the last gets one rule against importing from the folders after it in LAYERS, so
 * moving an entry there changes what is allowed. The last one has nothing above it and would only
 * give an empty pattern. A folder that is missing from LAYERS is covered by no layer rule at all,
 * neither as importer nor as target.
 */
const layerRules = LAYERS.slice(0, -1).map((layer, index) => {
  // For src/reports this is src/home and src/app, which makes the forbidden target
  // ^(src/home|src/app)/.
  const higher = LAYERS.slice(index + 1)
  // The rule's name drops "src/" and joins the rest with a hyphen: src/chat/engine becomes
  // chat-engine-imports-downwards.
  return {
    name: `${layer.slice(4).replace('/', '-')}-imports-downwards`,
    severity: 'error',
    comment: `${layer} may not import from ${higher.join(', ')}. Move what it needs to ${layer} or lower, or hand it over in src/app/start.ts.`,
    from: { path: `^${layer}/` },
    to: { path: `^(${higher.join('|')})/`, pathNot: OPEN_TO_ALL },
  }
})

// With tsPreCompilationDeps, imports of types count too, so the layer rules also hold for them.
// The rule no-circles is milder: viaOnly reports a circle only if none of its links is type-only.
// Styles and SVG files are excluded, with or without a query after their name.
module.exports = {
  forbidden: [
    ...layerRules,
    {
      name: 'no-circles',
      severity: 'error',
      comment:
        'Files that import each other in a circle load in an order nobody chose: take the common part out.',
      from: { path: '^src/' },
      to: { circular: true, viaOnly: { dependencyTypesNot: ['type-only'] } },
    },
    {
      name: 'app-ships-no-samples',
      severity: 'error',
      comment: 'Sample data, tests and the playground never ship with the app.',
      from: { path: '^(src|config)/', pathNot: '/testing/|\\.test\\.tsx?$' },
      to: { path: '^(sample-backend|tests|playground)/|/testing/' },
    },
    {
      name: 'app-ships-no-operator-client',
      severity: 'error',
      comment: "The operators' endpoints are for other programs: the app never ships them.",
      from: { path: '^src/', pathNot: '^src/api/operator/' },
      to: { path: '^src/api/operator/' },
    },
    {
      name: 'backend-uses-shared-only',
      severity: 'error',
      comment:
        'The sample backend may use the pure rules in src/shared and the types in src/api, nothing else of the app.',
      from: { path: '^sample-backend/', pathNot: '\\.test\\.ts$' },
      to: { path: '^src/', pathNot: '^src/(shared|api)/' },
    },
    {
      name: 'shared-is-pure',
      severity: 'error',
      comment: 'Rules in src/shared run anywhere: no React, no browser packages.',
      from: { path: '^src/shared/' },
      to: { path: 'node_modules/(react|react-dom|zustand|@capacitor|@tanstack)' },
    },
    {
      name: 'resolvable',
      severity: 'error',
      comment: 'This import leads nowhere.',
      from: {},
      to: { couldNotResolve: true },
    },
  ],
  options: {
    doNotFollow: { path: 'node_modules' },
    exclude: { path: '\\.(css|svg)(\\?|$)' },
    tsConfig: { fileName: 'tsconfig.json' },
    tsPreCompilationDeps: true,
    enhancedResolveOptions: {
      exportsFields: ['exports'],
      conditionNames: ['import', 'require', 'node', 'default', 'types'],
    },
  },
}
