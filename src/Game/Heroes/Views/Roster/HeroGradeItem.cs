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
        ShowGrade(grade, imgBk, imgName);
    }

    /// <summary>A round button in the colour of a grade's frames, and that colour's name.</summary>
    internal static void ShowGrade(int grade, Image imgBk, Image? imgName)
    {
        // Heroes' grades are numbered from 1, colours from 0.
        int colour = grade - 1;
        imgBk.Sprite = AtlasManager.GetSprite("Frame_BG_Circle_Grade_" + colour);
        if (imgName.Exists()) imgName.Sprite = AtlasManager.GetSprite("Text_Grade_" + colour);
    }

    public void Change(bool isOn) => OnValueChange?.Invoke(isOn, Grade);
}
