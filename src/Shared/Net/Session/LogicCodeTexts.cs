namespace Eightfold;

public static class LogicCodeTexts
{
    /// <summary>What the player is told of it.</summary>
    public static string Localize(this LogicCode code) => $"{Keys.LOGIC_CODE_PREFIX}{(int)code}".Localize();
}
