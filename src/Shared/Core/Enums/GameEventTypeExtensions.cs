namespace Eightfold;

public static class GameEventTypeExtensions
{
    private const int MaxBit = 127;

    /// <summary>
    /// Bit position of an event in a <see cref="PlayerDataMask"/>. The values of the latest events exceed the mask's
    /// width; they use its highest bits.
    /// </summary>
    public static int GetBit(this GameEventType type) =>
        type < GameEventType.EVENT_RAREDU_LAND ? (int)type : MaxBit - (GameEventType.EVENT_RAREDU_BUNDLE - type);
}
