namespace Eightfold.Engine;

/// <summary>Shape in which particles are emitted. They fly upwards in the object's space; from circles and rings, away from the centre.</summary>
public enum EmitterShape : byte { Point, Line, Box, Circle, Ring }
