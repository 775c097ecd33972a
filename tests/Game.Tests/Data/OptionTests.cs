/*
 * Checks how item bonuses are read from tables, described in text and looked up by rarity. The
 * tests supply small tables, through World.Assets.TextOverride or directly to Sheet.Read, and
 * compare the parsed result. Mistakes in a table don't throw but end up in the LoggedProblems of
 * the GameWorld, which is new for each case.
 */
namespace Eightfold.Tests;

public sealed class OptionTests : IDisposable
{
    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// A number in braces picks a parameter: {2} is the value, {5} the duration. The value 0.1
    /// appears as 10% because its calculation is PercentAdd, while {%2} asks for a percentage
    /// itself, turning 0.3 into 30%. An unclosed brace is left in the text.
    /// </summary>
    [Theory]
    [InlineData("{1} {2}", "Health 10%", "stat_id Health", "value 0.1", "calculation PercentAdd")]
    [InlineData("{2} {5}", "12.5 3", "value 12.5", "duration 3")]
    [InlineData("{6} {%2} {5}", "25% 30% 4", "chance_apply 0.25", "value 0.3", "duration 4")]
    [InlineData("{2} {12} {%", "7 pure damage {%", "value 7", "damage_type PureDamage")]
    public void SpecialOptionDescriptionIsFilledIn(string description, string expectedText, params string[] parameters)
    {
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        // Each parameter becomes a row with a blank id, such as ",value,0.1", and so belongs to
        // option 1.
        World.Assets.TextOverride = file => file != "conf/item/special_opt.csv" ? null
            : string.Join('\n',
                ["id,key_0,value_0", "1,opt_type,Effect", $",description,{description}", .. parameters.Select(pair => "," + pair.Replace(' ', ','))]);
        // Texts that aren't localization keys are marked with #.
        Assert.Equal(["#" + expectedText], GameAssetPaths.SpecialBonuses.Get()![1]!.GetDescription());
    }

    /// <summary>Such mistakes would go unnoticed otherwise: the modifier would have another value, or no effect.</summary>
    [Theory]
    [InlineData("value,0.1\nvalue,0.2", "second value for value")]
    [InlineData("value,0.1~0.3\nvalue,0.2", "second value for value")]
    [InlineData("calculation,0", "no calculation")]
    public void MistakeInTableIsReported(string rows, string expected)
    {
        _ = new ModifierDefinition(Sheet.Read($"key_0,value_0\n{rows}", "table.csv"), isRolled: true);
        // Assert.Single also fails if the same mistake is reported twice.
        Assert.Contains(expected, Assert.Single(_world.LoggedProblems));
    }

    /// <summary>The table only has values for rarities 2 and 5.</summary>
    [Theory]
    [InlineData(RarityType.Common, null)]
    [InlineData(RarityType.Rare, 20)]
    [InlineData(RarityType.Unique, 20)]
    [InlineData(RarityType.Ultimate, 50)]
    public void MissingRarityUsesValuesOfNextLowerOne(RarityType rarity, int? expectedMax)
    {
        World.Assets.TextOverride = file => file != "conf/item/sub_opt.csv" ? null : """
            id,rarity,stat_id,calculation,value
            1,2,Health,Raw,10~20
            1,5,Health,Raw,30~50
            """;
        // Rare and Unique get the row of rarity 2, whose maximum is 20. Common lies below the
        // lowest row, so Find returns null and the maximum is null too.
        Assert.Equal(expectedMax, (int?)AssetPaths.BonusRanges.Get()!.Find(1, rarity)?.ValueRange.Max);
    }
}
