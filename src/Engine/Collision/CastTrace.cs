using System.Numerics;

namespace Eightfold.Engine;

/// <summary>A cast that was made, for the overlay: what moved, how far it was meant to and how far it got.</summary>
internal readonly record struct CastTrace(Area Start, Vector2 Way, Hit? Hit);
