namespace Eightfold.Engine;

/// <summary>Axis of a gamepad stick.</summary>
public enum Stick : byte { None, LeftX, LeftY, RightX, RightY }
