namespace Eightfold.Engine.Synthesis;

/// <summary>An instrument with its position and levels in the mix.</summary>
/// <param name="Gain">As a factor.</param>
/// <param name="Pan">−1 is left, 1 right.</param>
/// <param name="Reverb">Send level to the reverb, as a factor. The same applies to the echo.</param>
/// <param name="Joins">Minimum intensity at which the part plays, 0 to 1.</param>
/// <param name="Ducks">Ducking: how much quieter it gets when a leading part plays, 0 to 1.</param>
internal sealed record Part(Instrument Instrument, float Gain, float Pan, float Reverb, float Echo, float Ducks = 0, bool Leads = false, float Joins = 0);

/// <summary>A note of a part.</summary>
/// <param name="Start">In samples.</param>
/// <param name="Length">Seconds until it is released.</param>
/// <param name="Strength">0 to 1.</param>
internal readonly record struct Note(int Start, int Part, float Pitch, float Length, float Strength);
