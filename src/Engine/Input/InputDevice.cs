namespace Eightfold.Engine;

/// <summary>Device that the player uses. The mouse counts as part of the keyboard.</summary>
public enum InputDevice { Keyboard, Gamepad, Touch }
