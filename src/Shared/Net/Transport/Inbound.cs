namespace Eightfold;

/// <summary>
/// Body of a received message. Each response to a request gets a new object. All other messages with the same operation
/// code share one: fields that a message omits keep their values.
/// </summary>
public interface Inbound
{
    void Deserialize(ByteBuf buffer);
}
