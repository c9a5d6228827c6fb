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
        {
            if (at is not JCollection) return new JNone { Name = segment };
            at = at[segment];
        }
        return at;
    }
}
