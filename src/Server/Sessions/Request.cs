namespace Eightfold.Server;

/// <summary>One request: what it brings, and the answer as it grows.</summary>
public sealed class Request
{
    public Session Session { get; internal set; } = null!;

    /// <summary>The account that the session is logged in to.</summary>
    public Account Account => Session.Account!;

    /// <summary>The others wait while one is read.</summary>
    private const int LongestRecord = 64 << 10;

    /// <summary>What the client sent; short ones read as zeros.</summary>
    public ByteBuf Body { get; } = new(0) { LongestRecord = LongestRecord };

    /// <summary>What follows the result code.</summary>
    public ByteBuf Answer { get; } = new();

    /// <summary>By which the client knows it, also when it is sent again; 0 where it gave none.</summary>
    internal long Number { get; set; }

    /// <summary>The answer tells how the account stands: given again, it mustn't know what was done after it.</summary>
    internal bool IsOfItsTime { get; set; }

    /// <summary>Where in the frame the answer's own bytes begin.</summary>
    internal int AnswerBegins { get; set; }

    /// <summary>The account that the session is logged in to once the request has been written down.</summary>
    internal Account? Entered { get; set; }
}
