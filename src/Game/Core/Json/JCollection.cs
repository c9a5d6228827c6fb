namespace NorPlugin.Data.Json;

using System.Collections;

public abstract class JCollection : JToken, IEnumerable<JToken>
{
    public abstract IEnumerator<JToken> GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public override JToken Get(string path)
    {
        JToken at = this;
        foreach (var segment in path.Split('.'))
            at = at is JCollection ? at[segment] : new JNone { Name = segment };
        return at;
    }
}
