/** Stands in for the phrase book's polyfill, which is larger than the phrase book. */
module.exports = Object.entries;
