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

    public override void InitData(DbAccess db) => mDirList = GetContent().ToList(dir => new QuestionHelperDir(
        dir["dirName"].AsString(),
        dir["content"].AsArray().ToList(question => new QuestionHelperContent(question["title"].AsString(), question["content"].AsString()))));

    public override void ResetData() => mDirList = [];

    private JArray GetContent() => UResources.Load<TextAsset>(Path)?.Text is { Length: > 0 } text ? JArray.Parse(text) ?? [] : [];

    public List<QuestionHelperDir> GetAllDirList() => mDirList;
}

public sealed record QuestionHelperDir(string mDirName, List<QuestionHelperContent> mContentList);

public sealed record QuestionHelperContent(string mTitle, string mContent);
