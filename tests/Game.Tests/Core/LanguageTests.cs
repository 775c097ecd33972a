/*
 * Checks that texts are complete in each supported language, that used keys exist, and that labels
 * and numbers follow the selected language. The first tests collect keys from tables, code and
 * TextKeys and compare them with the loaded texts. The others switch the language through
 * LanguageManager and read the results. Most checks compare a list of offenders with an empty one,
 * so that a failure names the keys.
 */
using System.Globalization;
using System.Reflection;
using System.Text.RegularExpressions;

namespace Eightfold.Tests;

public partial class LanguageTests
{
    /// <summary>Table columns that contain text keys.</summary>
    private static readonly HashSet<string> TextColumns =
    [
        "name", "description", "title", "detail", "text", "subject", "content", "rank_range_key_localize", "android_channel_name",
        "android_channel_description", "Text", "DialogText",
    ];

    [Fact]
    public void AllLanguagesHaveTheSameKeysAndPlaceholders()
    {
        using var world = new GameWorld();
        var english = LoadTexts(LanguageType.English);
        foreach (var language in LanguageManager.Instance.SupportedLanguages.Keys)
        {
            var texts = LoadTexts(language);
            // Joins the keys missing on either side. This has to come first, because the next
            // check looks up every English key in the other language.
            Assert.Equal([], english.Keys.Except(texts.Keys).Concat(texts.Keys.Except(english.Keys)));
            Assert.Equal([], english.Keys.Where(key => !FindPlaceholders(english[key]).SetEquals(FindPlaceholders(texts[key]))));
        }
        Assert.Empty(world.LoggedProblems);
    }

    /// <summary>
    /// Collects keys from <see cref="TextKeys"/>, from literals in code, and from tables. Keys in templates are checked by
    /// <see cref="ContentTests"/>.
    /// </summary>
    [Fact]
    public void EveryUsedKeyHasAText()
    {
        using var world = new GameWorld();
        var texts = LoadTexts(LanguageType.English);
        // Constants count as static fields, so reflection finds them too. Every public static
        // field of TextKeys has to be a string, or the cast fails.
        var usedKeys = typeof(TextKeys).GetFields(BindingFlags.Public | BindingFlags.Static).Select(field => (string)field.GetValue(null)!)
            .Concat(Enum.GetValues<LogicCode>().Select(code => $"{TextKeys.LOGIC_CODE_PREFIX}{(int)code}"))
            .Concat(FindKeysInCode())
            .Concat(World.Assets.FindFiles("", ".csv").SelectMany(FindKeysInTable))
            .ToHashSet();
        // Guards against a search that finds nothing, for example after a folder was moved, which
        // would let the next check pass.
        Assert.True(usedKeys.Count > 350);
        // A key that ends with "_" is the prefix of keys composed at run time.
        Assert.Equal([], usedKeys.Where(key => !(key.EndsWith('_') ? texts.Keys.Any(text => text.StartsWith(key)) : texts.ContainsKey(key))));
    }

    /// <summary>Some actions count only in the campaign, for example, or only for one hero. Their texts have to say so.</summary>
    [Fact]
    public void QuestTextsBelongToOneAction()
    {
        using var world = new GameWorld();
        // Groups the quest types by description key. Several quests may share a text if their type
        // is the same, but one key used with two types is reported.
        var quests = World.Assets.FindFiles("", ".csv").SelectMany(file => Sheet.Read(World.Assets.ReadText(file)!, file))
            .Where(row => row.ColumnNames.Contains("description") && Enum.TryParse<QuestType>(row.String("type"), out _))
            .ToLookup(row => row.String("description"), row => row.String("type"));
        // Without enough rows the next check would prove nothing.
        Assert.True(quests.Count > 25);
        Assert.Equal([], quests.Where(quest => quest.Distinct().Count() > 1).Select(quest => quest.Key));
    }

    [Theory]
    [InlineData("vi-VN", LanguageType.Vietnamese)]
    [InlineData("xh-ZA", LanguageType.English)]
    public void FirstStartUsesLanguageOfDevice(string deviceCulture, LanguageType expected)
    {
        using var world = new GameWorld();
        var previousCulture = CultureInfo.CurrentUICulture;
        CultureInfo.CurrentUICulture = new CultureInfo(deviceCulture);
        try
        {
            LanguageManager.Instance.InitLanguage();
            Assert.Equal(expected, LanguageManager.Instance.SelectedLanguage);
            // The language found at the first start is kept when the device changes later. Only
            // the Vietnamese case can show this, as English is expected in the other one anyway.
            CultureInfo.CurrentUICulture = new CultureInfo("en-US");
            LanguageManager.Instance.InitLanguage();
            Assert.Equal(expected, Localize.CurrentLanguage);
            // The player can still confirm the detected language.
            Assert.True(LanguageManager.Instance.NeedsConfirmation);
            LanguageManager.Instance.SetLanguage(expected);
            LanguageManager.Instance.InitLanguage();
            Assert.False(LanguageManager.Instance.NeedsConfirmation);
        }
        finally
        {
            // The culture belongs to the thread, which may run other tests next.
            CultureInfo.CurrentUICulture = previousCulture;
        }
    }

    [Fact]
    public void LabelsFollowLanguageAndMissingKeysAreMarked()
    {
        using var world = new GameWorld();
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        var label = Template.FromText("<object size='100 20'><Text key='yes' /></object>").Create().Get<Text>()!;
        Assert.Equal(("Yes", "12,345"), (label.Content, 12_345.Format()));
        LanguageManager.Instance.SetLanguage(LanguageType.Vietnamese);
        // The existing label changes its text without being created again, and the thousands
        // separator changes from comma to point.
        Assert.Equal(("Có", "12.345"), (label.Content, 12_345.Format()));
        // An empty key gives an empty text, while an unknown key is shown with "#" in front.
        Assert.Equal(("", "#nowhere", "#nowhere"), ("".Localize(), "nowhere".Localize(), World.Assets.Localization["nowhere"]));
    }

    /// <summary>Tables contain the numbers of skill descriptions with a decimal point.</summary>
    [Fact]
    public void NumbersInDescriptionsFollowLanguage()
    {
        using var world = new GameWorld();
        LanguageManager.Instance.SetLanguage(LanguageType.Vietnamese);
        // Hero numbers start at 0, but skill numbers start at 1.
        var skills = Enumerable.Range(0, PlayerHeroes.PlayableCount).SelectMany(hero => Enumerable.Range(1, 12).Select(CharacterSkills.Of(hero)!.GetSkill));
        var texts = skills.SelectMany(skill => skill!.GetDescriptionRows(7)).Select(row => row.GetDetail(""))
            .Concat(ItemRecords.GetTable(ResourceType.Pet)!.Get()!.All.Select(pet => GameAssetPaths.PetActiveSkillDescription.Get(pet.Id)!.GetDescription()))
            .ToList();
        // Proves that the list contains a number with decimals. Otherwise the next check could
        // pass without testing any.
        Assert.Contains(texts, text => text.Contains("13,7"));
        Assert.Equal([], texts.Where(text => DecimalPoint().IsMatch(text)));
    }

    private static Dictionary<string, string> LoadTexts(LanguageType language)
    {
        var texts = new Dictionary<string, string>();
        SceneAssetCache.Instance.CopyTextsTo(language, texts);
        return texts;
    }

    /// <summary>
    /// A set ignores order and repetition, so a translation may move a placeholder or use it twice.
    /// </summary>
    private static HashSet<string> FindPlaceholders(string text) => Placeholder().Matches(text).Select(match => match.Value).ToHashSet();

    /// <summary>
    /// Reads the source code itself, so the "src" folder has to lie beside the content folder. Each
    /// match fills one of the two groups and leaves the other empty, so joining them gives the key.
    /// For $"map_name_{id}" the match ends at the brace, and the result is the prefix "map_name_".
    /// </summary>
    private static IEnumerable<string> FindKeysInCode() =>
        new[] { "Game", "Shared", "Server" }
            .SelectMany(project => Directory.EnumerateFiles(Path.Combine(TestWorld.ContentFolder, "../src", project), "*.cs", SearchOption.AllDirectories))
            .SelectMany(file => TextLookup().Matches(File.ReadAllText(file)))
            .Select(match => match.Groups[1].Value + match.Groups[2].Value);

    /// <summary>
    /// Yields the cells below the headings listed in TextColumns. The first row supplies the
    /// headings, so no later row may have more cells than it.
    /// </summary>
    private static IEnumerable<string> FindKeysInTable(string file)
    {
        List<string>? columnNames = null;
        foreach (var (_, cells) in CsvParser.Parse(World.Assets.ReadText(file)!, file, _ => { }))
        {
            columnNames ??= cells;
            // Compares references, not contents, to skip the heading row. The parser therefore has
            // to return a new list for each row.
            if (cells == columnNames) continue;
            for (var i = 0; i < cells.Count; i++)
                if (TextColumns.Contains(columnNames[i]) && cells[i].Length > 0)
                    yield return cells[i];
        }
    }

    /// <summary>
    /// Also matches a grouped thousand such as "12.345", so the Vietnamese descriptions can't
    /// contain one.
    /// </summary>
    [GeneratedRegex(@"\d\.\d")]
    private static partial Regex DecimalPoint();

    /// <summary>
    /// Leaves out the closing brace, so "{0}" and "{0:N1}" count as the same placeholder.
    /// </summary>
    [GeneratedRegex(@"\{\d")]
    private static partial Regex Placeholder();

    /// <summary>Matches "yes".Localize(), GetLocalizedString("yes"), GetLocalizedString($"map_name_{id}"), and SubjectKey = "mail_arena".</summary>
    [GeneratedRegex("""
        "([^"{}]+)"\.Localize\(|(?:GetLocalizedString\(|\b(?:Subject|Content)?Key = )\$?"([^"{]+)
        """)]
    private static partial Regex TextLookup();
}
