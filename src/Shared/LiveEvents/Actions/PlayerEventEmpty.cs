namespace Eightfold;

/// <summary>Record for an event without any progress.</summary>
public sealed class PlayerEventEmpty;
