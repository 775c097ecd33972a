namespace Eightfold.Engine;

/// <summary>What the player sets a volume for.</summary>
public enum SoundGroup { Effects, Music }
