/*
 * Draws a number field as a label above a number input. The exported variants share one drawing
 * function and differ only in class name and step.
 */
import { html, type Markup } from "app/_helpers/html";
import { type FieldDrawing, fieldLabel, lockedState } from "./fieldLabel";

const numberInput = (field: FieldDrawing, name: string, step: string): Markup => html`
  ${fieldLabel(field)}
  <input type="number" step="${step}" id="${field.inputId}" class="${name}" value="${field.value}" ${lockedState(field)}>`;

/** The arrows change the number by one, but fractions can be typed. */
export const fieldEditInputInt = (field: FieldDrawing): Markup => numberInput(field, "fieldEditInputInt", "1");
/**
 * The step `any` makes fractions such as 2.75 valid for the browser.
 */
export const fieldEditInputDouble = (field: FieldDrawing): Markup => numberInput(field, "fieldEditInputDouble", "any");
