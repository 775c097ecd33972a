/*
 * Checks how numbers, stats, dates, durations and versions are turned into text and how texts are
 * parsed. Most tests compare exact strings, so the constructor sets an invariant culture and one
 * test switches the culture of displayed texts for its own duration. Tests that log problems or
 * need a language create a game world first.
 */
using System.Globalization;
using System.Numerics;

namespace Eightfold.Tests;

public class TextTests
{
    /// <summary>
    /// xUnit calls the constructor before each test case, so the system's own culture has no
    /// influence on the expected strings.
    /// </summary>
    public TextTests() => CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;

    [Theory]
    [InlineData(9_999, "9,999", "9,999")]
    [InlineData(12_500, "12.50K", "12K")]
    [InlineData(20_000, "20K", "20K")]
    [InlineData(999_999, "1,000.00K", "999K")]
    [InlineData(2_500_000, "2.50M", "2M")]
    [InlineData(15_000_000_000_000, "15.00T", "15.00T")]
    public void LargeNumbersAreAbbreviated(long count, string exact, string roundedDown)
    {
        // The first format rounds, so 999,999 becomes 1,000.00K. The second cuts the decimals
        // instead and gives 999K, which never shows more than the player has.
        Assert.Equal((exact, roundedDown), (UtilityGame.AbbreviateWithDecimals(count), count.Abbreviate()));
    }

    /// <summary>At low levels, an upgrade adds less than one.</summary>
    [Theory]
    [InlineData(StatType.PhysicalDamage, 19, 21.4f, "19", "21")]
    [InlineData(StatType.PhysicalDamage, 18.9f, 19.3f, "18.9", "19.3")]
    [InlineData(StatType.PhysicalDamage, 18.9f, 18.9f, "19", "19")]
    [InlineData(StatType.CriticalRate, 0.03f, 0.035f, "3%", "3.5%")]
    public void SmallStatGainIsVisible(StatType stat, float currentValue, float nextValue, string currentText, string nextText) =>
        Assert.Equal((currentText, nextText), StatFormatter.FormatChange(stat, currentValue, nextValue));

    /// <summary>Only texts that players read use the system's format. Tables, saved records and messages are culture-invariant.</summary>
    [Fact]
    public void NumbersAndDatesUseSystemCulture()
    {
        using var world = new GameWorld();
        // This culture is static and outlives the world, so it has to be restored even if an
        // assertion fails.
        Text.Culture = new CultureInfo("de-DE");
        try
        {
            var label = SceneObject.CreateUi("label").Add<Text>();
            label.Write($"{1234.5f:N1}");
            // The timestamp is noon UTC on 23 December, so time zones less than twelve hours away
            // show the same date.
            Assert.Equal(
                ("1.234,5", "12,50K", "9.999", "3,5%", "23.12.2026"),
                (label.Content, UtilityGame.AbbreviateWithDecimals(12_500f), 9_999L.Abbreviate(), StatFormatter.FormatStat(StatType.CriticalRate, 0.035f),
                    UtilityGame.ConvertTimeStampToShortDateString(1_798_027_200)));
        }
        finally
        {
            Text.Culture = CultureInfo.InvariantCulture;
        }
    }

    /// <summary>
    /// As text, "1.10" would sort before "1.9". When one version is a prefix of the other, the
    /// shorter one is lower, even if the rest is zero.
    /// </summary>
    [Theory]
    [InlineData("1.10", "1.9", 1)]
    [InlineData("1.0.10", "1.0.9", 1)]
    [InlineData("1.2", "1.2.0", -1)]
    [InlineData("2.0", "2.0", 0)]
    public void VersionsAreComparedByNumbers(string a, string b, int order) => Assert.Equal(order, Math.Sign(a.CompareVersion(b)));

    [Fact]
    public void TimesAreFormatted()
    {
        using var world = new GameWorld();
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        // 90061 seconds are 86400 + 3600 + 60 + 1, one of each unit, which shows where zeros are
        // padded.
        Assert.Equal("1 d 01:01:01", TimeHelper.FormatTime(90061));
        Assert.Equal("1d:01h:01m:01s", TimeHelper.ToFullDurationString(90061));
        Assert.Equal("59 s ago", TimeHelper.ToTimeAgoString(59));
        Assert.Equal("1 h ago", TimeHelper.ToTimeAgoString(3600));
        // 93784 seconds are 1 day, 2 hours, 3 minutes and 4 seconds, of which the two largest
        // units are shown.
        Assert.Equal("01 day 02 h", UtilityGame.FormatDuration(93784, omitsUnits: false, onlyLargestUnit: false));
        Assert.Equal("00:59", UtilityGame.FormatDuration(59, omitsUnits: true, onlyLargestUnit: false));
        Assert.Equal("12:30 PM", TimeHelper.To12HourString(new TimeSpan(12, 30, 0)));
        Assert.Equal(86399, TimeHelper.GetLastSecondOfDayTimestamp(0));
    }

    [Fact]
    public void CountdownContinuesAcrossMinutesAndHours()
    {
        // The countdown starts at 3601 seconds, so the first step gives 3600 and the next one has
        // to borrow from the hour.
        var countdown = new Countdown(1, 0, 1);
        for (var secondsLeft = 3600; secondsLeft >= 0; secondsLeft--)
        {
            countdown.AdvanceSecond();
            Assert.Equal((secondsLeft, false), (countdown.GetTotalSeconds(), countdown.IsFinished()));
        }
        // At zero the countdown isn't finished yet. It takes one more second.
        countdown.AdvanceSecond();
        Assert.True(countdown.IsFinished());
    }

    [Fact]
    public void TextWithMissingArgumentIsLoggedAndReturned()
    {
        using var world = new GameWorld();
        // There is no argument for {1}, for which string.Format would throw an exception.
        Assert.Equal("{0} of {1}", UtilityGame.Format("{0} of {1}", 5));
        Assert.Contains("{0} of {1}", Assert.Single(world.LoggedProblems));
    }

    [Fact]
    public void ValuesAreParsedAndFormatted()
    {
        using var world = new GameWorld();
        // Channels are clamped to the range from 0 to 1, then scaled: 1.5 gives FF, 0.503 * 255 is
        // about 128 or 80 in hex, and -1 gives 00.
        Assert.Equal("[FF8000]gold[-]", ValueUtils.ToBracketColorText("gold", new Color(1.5f, 0.503f, -1)));
        Assert.Equal([1.5f, 2], ValueUtils.ParseList<float>("1.5~2"));
        // Case is ignored, and an unknown name gives Gold and a logged problem.
        Assert.Equal((MoneyType.Gem, MoneyType.Gold), (ValueUtils.ParseEnum<MoneyType>("gem"), ValueUtils.ParseEnum<MoneyType>("glass")));
        Assert.Contains("glass", Assert.Single(world.LoggedProblems));
        Assert.Equal(new DateTime(2026, 12, 23), UtilityGame.ParseHttpDate("Wed, 23 Dec 2026 10:11:12 GMT"));
        // The fraction is cut, not rounded, as .9 would otherwise lead to the next second.
        Assert.Equal(1_700_000_000, UtilityGame.ConvertToUnixTimestamp(UtilityGame.ConvertFromUnixTimestamp(1_700_000_000.9)));
        Assert.Equal(new Vector2(3, 0), UtilityGame.ParseVector2("3;4;5", ';'));
    }
}
