namespace Eightfold.Engine.Synthesis;

/// <summary>An instrument with its position and levels in the mix.</summary>
/// <param name="Gain">Linear gain factor.</param>
/// <param name="Pan">−1 is left, 1 right.</param>
/// <param name="Reverb">Send level to the reverb, as a linear factor. The same applies to <c>Echo</c>.</param>
/// <param name="MinIntensity">Minimum intensity at which the part plays, 0 to 1.</param>
/// <param name="Ducking">Ducking: how much quieter the part gets while a leading part plays, 0 to 1.</param>
internal sealed record Part(Instrument Instrument, float Gain, float Pan, float Reverb, float Echo, float Ducking = 0, bool IsLeading = false,
    float MinIntensity = 0);

/// <summary>A note of a part.</summary>
/// <param name="StartFrame">Start time in sample frames.</param>
/// <param name="HeldSeconds">Seconds until the note is released.</param>
/// <param name="Velocity">Velocity, 0 to 1. Accents in music go up to 1.5.</param>
internal readonly record struct Note(int StartFrame, int PartIndex, float Pitch, float HeldSeconds, float Velocity);
