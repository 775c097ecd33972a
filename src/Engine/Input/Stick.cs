namespace Eightfold.Engine;

/// <summary>One direction of a stick on the gamepad.</summary>
public enum Stick : byte { None, LeftX, LeftY, RightX, RightY }
