namespace Eightfold;

public static class GameEventBits
{
    private const int Last = 127;

    /// <summary>What stands for it in a <see cref="PlayerDataMask"/>. The latest two have numbers beyond that, and its highest bits.</summary>
    public static int Bit(this GameEventType type) => type < GameEventType.EVENT_RAREDU_LAND ? (int)type : Last - (GameEventType.EVENT_RAREDU_BUNDLE - type);
}
