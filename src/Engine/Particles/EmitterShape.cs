namespace Eightfold.Engine;

/// <summary>Area in which particles are emitted. They fly upwards in the object's space, or away from the centre of a circle or ring.</summary>
public enum EmitterShape : byte { Point, Line, Box, Circle, Ring }
