using System.Numerics;

namespace Eightfold.Engine;

/// <summary>A cell of a map that is solid, wholly or in part.</summary>
/// <param name="Outline">The convex solid part, from 0 to 1 over the cell, y up; null for all of it.</param>
/// <param name="IsPlatform">Whether it is a one-way platform.</param>
public readonly record struct TileCell(int X, int Y, Vector2[]? Outline = null, bool IsPlatform = false);
