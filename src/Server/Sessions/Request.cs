namespace Eightfold.Server;

/// <summary>A client's request, and the answer to it.</summary>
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

    /// <summary>Number that the client has given the request. It stays the same if the request is sent again; 0 if there is none.</summary>
    internal long Number { get; set; }

    /// <summary>
    /// Whether the answer contains the state of the account. It is then stored even if the request has changed nothing:
    /// if the client repeats the request, the answer must not contain later changes.
    /// </summary>
    internal bool ContainsState { get; set; }

    /// <summary>Position in <see cref="Answer"/> at which the payload begins, after the message header.</summary>
    internal int AnswerStart { get; set; }

    /// <summary>The account that the session logs in to once the request's transaction is committed.</summary>
    internal Account? LoginAccount { get; set; }
}
