namespace Eightfold.Engine.Synthesis;

/// <summary>Random number generator. The same seed gives the same numbers on every machine.</summary>
internal struct RandomNoise(uint seed)
{
    private uint _state = seed * 2654435769 | 1;

    /// <summary>Returns the next number, from −1 to 1.</summary>
    public float Next()
    {
        _state ^= _state << 13;
        _state ^= _state >> 17;
        _state ^= _state << 5;
        return (int)_state * (1f / int.MaxValue);
    }
}
