namespace Eightfold;

/// <summary>
/// Body of a response. One object is reused for all responses with the same operation code: fields that a response
/// omits keep their values.
/// </summary>
public interface Inbound
{
    void Deserialize(ByteBuf buffer);
}
