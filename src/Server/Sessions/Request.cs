namespace Eightfold.Server;

/// <summary>One request: its data, and the answer that is written to it.</summary>
public sealed class Request
{
    public Session Session { get; internal set; } = null!;

    /// <summary>The account that the session is logged in to.</summary>
    public Account Account => Session.Account!;

    /// <summary>Maximum length of a record, since all other requests wait while it is read.</summary>
    private const int MaxRecordLength = 64 << 10;

    /// <summary>Data of the request. Values after its end read as 0.</summary>
    public ByteBuf Body { get; } = new(0) { MaxRecordBytes = MaxRecordLength };

    /// <summary>Data that is sent after the result code.</summary>
    public ByteBuf Answer { get; } = new();

    /// <summary>The client's number for the request, which stays the same if it is sent again; 0 if there is none.</summary>
    internal long Number { get; set; }

    /// <summary>
    /// Whether the answer describes the state of the account. It is then stored even if nothing has changed: when it is
    /// sent again, it must not contain later changes.
    /// </summary>
    internal bool ContainsState { get; set; }

    /// <summary>Position in the frame at which the answer's own bytes begin.</summary>
    internal int AnswerStart { get; set; }

    /// <summary>The account that the session logs in to once the request's transaction is committed.</summary>
    internal Account? LoginAccount { get; set; }
}
