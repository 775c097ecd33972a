namespace Eightfold.Engine.Synthesis;

/// <summary>Where an instrument stands and how much it is heard.</summary>
/// <param name="Gain">As a factor.</param>
/// <param name="Pan">−1 is left, 1 right.</param>
/// <param name="Reverb">What the room hears of it, as a factor; so with the echo.</param>
/// <param name="Joins">The excitement from which it is heard, 0 to 1.</param>
/// <param name="Ducks">How far it steps back while a part that leads is struck, 0 to 1.</param>
internal sealed record Part(Instrument Instrument, float Gain, float Pan, float Reverb, float Echo, float Ducks = 0, bool Leads = false, float Joins = 0);

/// <summary>A note of a part.</summary>
/// <param name="Start">In samples.</param>
/// <param name="Length">In seconds, until it is let go.</param>
/// <param name="Strength">0 to 1.</param>
internal readonly record struct Note(int Start, int Part, float Pitch, float Length, float Strength);
