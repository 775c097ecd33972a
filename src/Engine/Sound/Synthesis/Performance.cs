namespace Eightfold.Engine.Synthesis;

/// <summary>Everything that a sound or a piece of music needs to be heard.</summary>
/// <param name="Notes">In order of their start.</param>
/// <param name="Length">In samples; music begins again after them.</param>
internal sealed record Performance(Part[] Parts, Note[] Notes, int Length, Room Room, float Gain);
