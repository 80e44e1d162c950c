// Runs before any package is there: plain JavaScript that needs nothing but Node.js.
import { spawnSync } from 'node:child_process'
import { statSync } from 'node:fs'

const changed = (file) => statSync(file, { throwIfNoEntry: false })?.mtimeMs ?? 0

// npm writes the second file when an installation is complete.
if (changed('package-lock.json') > changed('node_modules/.package-lock.json')) {
  console.log('Installing the packages (npm ci) …')
  const npm = spawnSync('npm ci --include=dev --loglevel=error', {
    shell: true,
    stdio: ['ignore', 'ignore', 'inherit'],
  })
  process.exitCode = npm.status ?? 1
}
