namespace Eightfold.Engine;

/// <summary>A sound by name; its length is known at once, its samples may still be on their way.</summary>
public sealed class SoundClip(string name, float length)
{
    public string Name { get; } = name;

    /// <summary>In seconds.</summary>
    public float Length { get; } = length;
}
