/*
 * Runs a fold-out choice whose state is one string, caption, and one flag, isOpen. A click on the
 * list flips the flag; a click on an item turns its data into a string and hands it to
 * Changecaption, which stores it, reports it and closes the list. SetItemData has to run first, as
 * it ties the items' clicks to the list.
 */
namespace NorPlugin.UI;

using Engine;
using GameClient;

/// <summary>A choice that folds out on a click.</summary>
public class DropDownList : Component, IPointerClick
{
    public readonly UiEvent OnClick = new();

    /// <summary>After another choice: its value.</summary>
    public Action<string>? onValueChange;
    public Image? imgOpen, imgClose;

    /// <summary>The value chosen.</summary>
    [State] public string caption = "";
    public Text? labCaption;
    public SceneObject? goTemplate;
    public LoopListContent? lpcTemplates;

    [State] public bool isOpen { get; private set; }

    protected override void OnStarted() => ChangeState(false);

    /// <summary>The choices: whole numbers, heroes, or nothing for "all". Give them while the list is closed.</summary>
    public void SetItemData(List<object?> entries)
    {
        if (!lpcTemplates.Exists()) return;
        lpcTemplates.setData(entries!, () =>
        {
            // Done in the callback, because the items must exist below the list before their
            // clicks can be tied.
            foreach (var entry in lpcTemplates.AllBelow<DropDownListItem>()) entry.OnClick.Set(Changecaption);
        });
    }

    public void Changecaption(string value)
    {
        // Choosing the present value again only closes the list. Otherwise caption is set before
        // the report, so a listener that reads it finds the new value.
        if (value != caption)
        {
            caption = value;
            labCaption.SetText(value);
            onValueChange?.Invoke(value);
        }
        ChangeState(false);
    }

    public void ChangeState(bool open)
    {
        // The flag, both icons and the list change together here; setting one alone would put them
        // out of step.
        isOpen = open;
        imgOpen.SetShown(open);
        imgClose.SetShown(!open);
        goTemplate.SetShown(open);
    }

    public void OnPointerClick(PointerEvent e)
    {
        OnClick.Invoke();
        ChangeState(!isOpen);
    }
}

/// <summary>One choice of a <see cref="DropDownList"/>.</summary>
public class DropDownListItem : BaseLoopListItem, IPointerClick
{
    public readonly UiEvent<string> OnClick = new();
    public Text? labValue;
    protected object? info;

    public void OnPointerClick(PointerEvent e)
    {
        // A number is read back from the label, so a level 20 gives "20" and a missing label gives
        // null. Null stands for no choice, and the click is then dropped.
        var value = info switch
        {
            null => "-1",
            int => labValue?.Value,
            HeroInfo hero => hero.Data.ID.ToString(),
            _ => null,
        };
        if (value is not null) OnClick.Invoke(value);
    }
}

/// <summary>A level, a hero, or all equipment.</summary>
public class LevelDownListItem : DropDownListItem
{
    public override void OnSetItemData(int index, object? data)
    {
        base.OnSetItemData(index, data!);
        // Kept before the label is checked, since a later click builds its value from it.
        info = data;
        if (!labValue.Exists()) return;
        labValue.Value = data switch
        {
            int level => level.ToString(),
            HeroInfo hero => hero.Data.Data.Name,
            _ => "全部装备",
        };
    }
}
