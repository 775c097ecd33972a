using System.Numerics;

namespace Eightfold.Engine;

/// <summary>A recorded cast for the debug overlay: bounds at the start, intended movement and first hit.</summary>
internal readonly record struct CastTrace(Area Start, Vector2 Movement, Hit? Hit);
