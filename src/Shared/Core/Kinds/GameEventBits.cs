namespace Eightfold;

public static class GameEventBits
{
    private const int MaxBit = 127;

    /// <summary>
    /// Bit of an event in a <see cref="PlayerDataMask"/>. The latest events have numbers beyond the mask, and use its
    /// highest bits.
    /// </summary>
    public static int Bit(this GameEventType type) => type < GameEventType.EVENT_RAREDU_LAND ? (int)type : MaxBit - (GameEventType.EVENT_RAREDU_BUNDLE - type);
}
