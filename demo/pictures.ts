import { Hono } from 'hono'

export function pictures() {
  return new Hono().get('/:shape/:name', (c) => {
    c.header('content-type', 'image/svg+xml')
    return c.body(
      '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 350 210"><rect width="350" height="210" fill="#f6c8c7"/></svg>',
    )
  })
}
