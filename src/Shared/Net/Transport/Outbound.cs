namespace Eightfold;

/// <summary>The body of a request.</summary>
public interface Outbound
{
    void Serialize(ByteBuf buffer);
}
