namespace Eightfold;

/// <summary>
/// Base class of responses that begin with a result code. The rest is only present on success, unless a class reads it
/// in <see cref="ReadAlways"/>.
/// </summary>
public abstract class ResultInbound : Inbound
{
    public LogicCode LogicCode { get; set; }

    public bool IsSuccess => LogicCode == LogicCode.SUCCESS;

    public virtual void Deserialize(ByteBuf buffer)
    {
        LogicCode = (LogicCode)buffer.GetShort();
        ReadAlways(buffer);
        if (IsSuccess) ReadOnSuccess(buffer);
    }

    /// <summary>Reads the part that is present even if the request was refused.</summary>
    protected virtual void ReadAlways(ByteBuf buffer) { }

    protected virtual void ReadOnSuccess(ByteBuf buffer) { }
}
