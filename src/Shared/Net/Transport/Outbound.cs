namespace Eightfold;

/// <summary>Body of a request.</summary>
public interface Outbound
{
    void Serialize(ByteBuf buffer);
}
