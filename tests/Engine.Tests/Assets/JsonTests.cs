/*
 * Checks the engine's JSON rules for saved data: how missing, null and unknown values are treated,
 * how errors name their place, and how reactive values and enum keys look in the text.
 */
using Newtonsoft.Json;
using R3;

namespace Eightfold.Engine.Tests;

public class JsonTests
{
    private sealed class SaveData
    {
        [JsonProperty("l")] public List<int> Levels = [1, 2];
        [JsonProperty("n")] public string? Name = "anon";
        [JsonProperty("c")] public int Coins;
        [JsonProperty("s")] public float Speed = 1.5f;
    }

    [Fact]
    public void ListsAreReplacedAndNullsIgnored()
    {
        // The list replaces the initial [1, 2] instead of being appended to it, null leaves the
        // initial name, and the unknown member is skipped.
        var save = Json.Read<SaveData>("""{"l":[7],"n":null,"unknown":{}}""")!;
        Assert.Equal([7], save.Levels);
        Assert.Equal("anon", save.Name);
        // Fill changes an existing object and leaves members that the text doesn't mention.
        Json.Fill(save, """{"l":[8,9],"c":3}""");
        Assert.Equal([8, 9], save.Levels);
        Assert.Equal(3, save.Coins);
        save.Name = null;
        save.Coins = 0;
        // Null is left out, but 0 is written: otherwise a member with another initial value would
        // come back with that one.
        Assert.Equal("""{"l":[8,9],"c":0,"s":1.5}""", Json.Write(save));
    }

    [Theory]
    [InlineData("{\n\"l\": [1,\n}", 3)]
    [InlineData("{\n\"c\": \"many\"}", 2)]
    public void ErrorsReportFileAndLine(string text, int line) =>
        Assert.StartsWith($"save.json({line}): ", Assert.Throws<ContentException>(() => Json.Read<SaveData>(text, "save.json")).Message);

    [Fact]
    public void ReactiveValuesAndEnumKeysAreStoredAsPlainValues()
    {
        // Enum keys are stored as numbers, so "-1" is Coin.None and renaming a coin keeps old data
        // readable. Writing must give back the same text.
        const string Text = """{"volume":0.5,"marks":[3],"held":{"-1":7,"9":2}}""";
        var settings = Json.Read<Settings>(Text)!;
        Assert.Equal(0.5f, settings.Volume.Value);
        Assert.Equal(7, settings.Balances[Coin.None]);
        Assert.Equal(Text, Json.Write(settings));
    }

    private sealed class Settings
    {
        [JsonProperty("volume")]
        public ReactiveProperty<float> Volume { get; set; } = new(1);

        [JsonProperty("marks")]
        public ReactiveList<int> Marks { get; set; } = [];

        [JsonProperty("held")]
        public Dictionary<Coin, long> Balances { get; set; } = [];
    }

    private enum Coin { None = -1, Gold = 9 }
}
