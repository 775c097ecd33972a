namespace Eightfold.Engine;

/// <summary>What a player has in the hands. The mouse goes with the keyboard.</summary>
public enum InputDevice { Keyboard, Gamepad, Touch }
