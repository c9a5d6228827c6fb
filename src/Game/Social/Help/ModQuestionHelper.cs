/*
 * Keeps the help topics in memory, read from a JSON text asset. InitData builds a
 * QuestionHelperDir for each object in the file, and each of these builds its questions. Lookups
 * go by position, first the topic and then the question, and give null when either index is out of
 * range. ToJson writes the same shape that the constructors read.
 */
namespace GameClient;

using Engine;
using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>The questions and answers of the help pages. An update can replace their file.</summary>
public class ModQuestionHelper : ClientModule
{
    public string Path = "Help";
    private List<QuestionHelperDir> mDirList = [];

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("Helper");

    /// <summary>
    /// Replaces the whole list, so topics added through AddDirData before this are dropped. The
    /// database isn't used.
    /// </summary>
    public override void InitData(DbAccess db) => mDirList = GetContent().ToList(dir => new QuestionHelperDir(dir.AsObject()));

    public override void ResetData() => mDirList = [];

    /// <summary>
    /// A missing asset, an empty text or a null parse result gives an empty array, and so no
    /// topics.
    /// </summary>
    private JArray GetContent() => UResources.Load<TextAsset>(Path)?.Text is { Length: > 0 } text ? JArray.Parse(text) ?? [] : [];

    /// <summary>
    /// This is the module's own list, not a copy, so a caller's changes to it change the topics.
    /// </summary>
    public List<QuestionHelperDir> GetAllDirList() => mDirList;
    /// <summary>
    /// The questions list is kept as it is given, so what the caller adds to it later shows in the
    /// topic.
    /// </summary>
    public void AddDirData(string dirName, List<QuestionHelperContent> questions) => mDirList.Add(new QuestionHelperDir(dirName, questions));
    public JArray ToJson() => JArray.From(mDirList, dir => dir.ToJson());
    public QuestionHelperDir? this[int index] => mDirList.ElementAtOrDefault(index);
    public List<QuestionHelperContent>? GetAllContentDic(int dirIndex) => this[dirIndex]?.mContentList;
    public QuestionHelperContent? GetSpecifyContent(int dirIndex, int titleIndex) => this[dirIndex]?[titleIndex];
}

/// <summary>A topic with its questions.</summary>
public sealed record QuestionHelperDir(string mDirName, List<QuestionHelperContent> mContentList)
{
    /// <summary>
    /// The keys here and in the question's constructor must match those that ToJson writes, or
    /// written data can't be read back.
    /// </summary>
    public QuestionHelperDir(JObject json)
        : this(json["dirName"].AsString(), json["content"].AsArray().ToList(question => new QuestionHelperContent(question.AsObject()))) { }

    public QuestionHelperContent? this[int index] => mContentList.ElementAtOrDefault(index);

    public void AddHelperContent(string title, string content) => mContentList.Add(new QuestionHelperContent(title, content));
    public JObject ToJson() => new() { ["dirName"] = mDirName, ["content"] = JArray.From(mContentList, question => question.ToJson()) };
}

/// <summary>
/// As a record it is compared by value: two questions with the same title and text are equal, also
/// where the dialog looks for the open one.
/// </summary>
public sealed record QuestionHelperContent(string mTitle, string mContent)
{
    public QuestionHelperContent(JObject json) : this(json["title"].AsString(), json["content"].AsString()) { }

    public JObject ToJson() => new() { ["title"] = mTitle, ["content"] = mContent };
}
