namespace Eightfold;

/// <summary>The body of an answer. One object serves every answer of its code: fields that an answer leaves out keep their values.</summary>
public interface Inbound
{
    void Deserialize(ByteBuf buffer);
}
