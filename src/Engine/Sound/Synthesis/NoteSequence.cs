namespace Eightfold.Engine.Synthesis;

/// <summary>A sound or a piece of music, ready to be synthesised.</summary>
/// <param name="Notes">Notes of all parts, in the order of their start times.</param>
/// <param name="LengthFrames">Length in sample frames. Music then starts again.</param>
internal sealed record NoteSequence(Part[] Parts, Note[] Notes, int LengthFrames, Room Room, float Gain);
