namespace Eightfold;

/// <summary>Small things that are called as if they belonged to what they work on.</summary>
public static class Extensions
{
    private static readonly string[] TagNames = [.. Enum.GetValues<Tags>().Select(tag => tag == Tags.PlayerKick ? "Undefined" : tag.ToString())];

    /// <summary>Calls back after seconds of game time; never if the host is switched off before, or is off now.</summary>
    public static Routine StartDelayMethod(this SceneComponent host, float time, Action callback) => host.After(Wait.Seconds(time), callback);

    /// <summary>The same after seconds that pass during a pause too.</summary>
    public static Routine StartDelayMethodRealTime(this SceneComponent host, float time, Action callback) => host.After(Wait.RealSeconds(time), callback);

    /// <summary>The same at the end of a frame: 1 is this one, 0 is at once.</summary>
    public static Routine StartDelayMethodByFrame(this SceneComponent host, int frameCount, Action callback) => throw new NotImplementedException();

    /// <summary>The tag as colliders carry it.</summary>
    public static string FastToString(this Tags tag) => (uint)tag < TagNames.Length ? TagNames[(int)tag] : "Undefined";

    /// <summary>Below 0 when the first is older, 0 when both are the same: "1.10" is newer than "1.9", "1.2" older than "1.2.0".</summary>
    public static int CompareVersion(this string versionA, string versionB) => Version.Parse(versionA).CompareTo(Version.Parse(versionB));

    /// <summary>A count in few characters, rounded down: 15K, 3M.</summary>
    public static string ConvertKMT(this int num) => throw new NotImplementedException();

    public static string ConvertKMT(this long num) => throw new NotImplementedException();

    /// <summary>Puts the first such item behind all others.</summary>
    public static void MoveToLast<T>(this Queue<T> queue, T itemToMove) => throw new NotImplementedException();
}
