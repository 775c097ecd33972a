namespace Eightfold;

/// <summary>For an event in which nobody stands anywhere: it is on, and that is all.</summary>
public sealed class PlayerEventPlain;
