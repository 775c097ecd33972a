using System.Numerics;

namespace Eightfold.Engine;

/// <summary>A cell of a tile map that is solid, fully or in part.</summary>
/// <param name="Outline">Convex outline of the solid part, from 0 to 1 over the cell, y up; null if the whole cell is solid.</param>
/// <param name="IsPlatform">Whether the cell is a one-way platform.</param>
public readonly record struct TileCell(int X, int Y, Vector2[]? Outline = null, bool IsPlatform = false);
