namespace Eightfold.Engine;

/// <summary>Where particles begin. All throw them upwards in their object's space; circles throw them away from the centre.</summary>
public enum EmitterShape : byte { Point, Line, Box, Circle, Ring }
