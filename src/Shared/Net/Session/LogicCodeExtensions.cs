namespace Eightfold;

public static class LogicCodeExtensions
{
    /// <summary>Returns the message for the player.</summary>
    public static string Localize(this LogicCode code) => $"{Keys.LOGIC_CODE_PREFIX}{(int)code}".Localize();
}
