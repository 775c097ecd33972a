using System.Numerics;

namespace Eightfold.Engine;

/// <summary>A recorded cast for the debug overlay: bounds at the start, intended movement and first hit.</summary>
internal readonly record struct RecordedCast(Area StartBounds, Vector2 Movement, Hit? Hit);
