namespace Eightfold.Engine;

/// <summary>Groups of sounds whose volume the player can set.</summary>
public enum SoundGroup { Effects, Music }
