/*
 * Ties a toggle to a grade: SetData fixes the grade and its sprites, and Change passes the
 * toggle's state on, together with that grade, to whoever set OnValueChange.
 */
namespace GameUI;

using Engine;

/// <summary>Switches a grade of heroes on and off.</summary>
public class HeroGradeItem : Component
{
    public Toggle toggle;
    public Image imgBk;
    public Image? imgName;
    public Action<bool, int>? OnValueChange;
    [State] public int Grade { get; private set; }

    public void SetData(int grade)
    {
        Grade = grade;
        toggle.IsOn = false;
        imgBk.Sprite = AtlasManager.GetSprite("Frame_BG_Circle_Grade_" + grade);
        if (imgName.Exists()) imgName.Sprite = AtlasManager.GetSprite("Text_Grade_" + grade);
    }

    public void Change(bool isOn) => OnValueChange?.Invoke(isOn, Grade);
}
