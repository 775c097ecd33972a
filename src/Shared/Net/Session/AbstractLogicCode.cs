namespace Eightfold;

/// <summary>Every answer begins with how it went; what follows is only there on success unless a class says otherwise.</summary>
public abstract class AbstractLogicCode : Inbound
{
    public LogicCode LogicCode { get; set; }

    public bool IsSuccess => LogicCode == LogicCode.SUCCESS;

    public virtual void Deserialize(ByteBuf buffer)
    {
        LogicCode = (LogicCode)buffer.GetShort();
        ReadAlways(buffer);
        if (IsSuccess) ReadOnSuccess(buffer);
    }

    /// <summary>What a refusal carries too.</summary>
    protected virtual void ReadAlways(ByteBuf buffer) { }

    protected virtual void ReadOnSuccess(ByteBuf buffer) { }
}
