namespace Eightfold;

/// <summary>Which options gear gets.</summary>
public static class OptionDraw
{
    /// <summary>Draws another option for a piece of gear; −1 when it can't get any.</summary>
    public static int Draw(IReadOnlyList<SubOptRate> origin, IReadOnlyList<PlayerItemOpt> currentOpt, int rarity)
    {
        var total = 0f;
        foreach (var option in origin) total += Rate(option);
        var draw = RandNumber.Random(0f, total);
        foreach (var option in origin)
        {
            if (draw < Rate(option)) return option.OptId;
            draw -= Rate(option);
        }
        return -1;

        float Rate(SubOptRate option) => option.MinRarity <= rarity ? option.GetRate(currentOpt.Count(current => current.Id == option.OptId)) : 0;
    }
}
