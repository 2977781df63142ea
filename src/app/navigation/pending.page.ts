import { Component } from '@angular/core';

/** Stands in for a page that is not built yet. */
@Component({ template: '<p>功能暂未开放</p>' })
export class PendingPage {}
