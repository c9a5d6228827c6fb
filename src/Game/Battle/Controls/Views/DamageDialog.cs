/*
 * Compares the damage of single heroes in two columns, one for each side. Show stores both lists
 * on the dialog, and SetData fills each column with copies of one template row. Each row is handed
 * its side's total to work out its own share, then grows its bar by itself frame by frame.
 */
namespace GameUI;

using Engine;
using Game;

/// <summary>Who has dealt how much in a fight, on both sides.</summary>
public class DamageDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_Damage, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Damage/DamageDialog"]);

    public SceneObject traMine, traEmeny;
    public Text txtMyTotalDamage, txtEnemyTotalDamage;
    public DamageListItem row;

    [State] private List<HeroDamageStatis> MyDamage = [], EnemyDamage = [];

    public static void Show(List<HeroDamageStatis> mydamageList, List<HeroDamageStatis> enemydamageList) =>
        UI.Dialog.ShowWith<DamageDialog>(ThisInfo, dialog =>
        {
            dialog.MyDamage = mydamageList;
            dialog.EnemyDamage = enemydamageList;
        });

    public override void SetData()
    {
        ShowSide(MyDamage, traMine, txtMyTotalDamage, isMine: true);
        ShowSide(EnemyDamage, traEmeny, txtEnemyTotalDamage, isMine: false);
    }

    private void ShowSide(List<HeroDamageStatis> records, SceneObject column, Text sum, bool isMine)
    {
        float total = records.Sum(record => record.Damage);
        column.ShowCopies(row, records, (part, record) => part.SetData(new UIDamageInfo(total, record, isMine)));
        // The total is rounded apart from the rows, so the two can differ: three rows of 10.4 read
        // 10 each, but the sum reads 31.
        sum.Value = $"总计：{UIData.StrColorDarkGreen}{MathF.Round(total):0}{UIData.StrColorEnd}";
    }
}

/// <param name="TotleDamage">The whole side's damage.</param>
public record UIDamageInfo(float TotleDamage, HeroDamageStatis Damage, bool isMine);

/// <summary>A hero's damage, and a bar that grows to his share of his side's.</summary>
public class DamageListItem : Component
{
    public CommonHeroIconBase icon;
    public Text labDamage;
    public Slider sldBarRed, sldBarGreen;

    /// <summary>Seconds for a whole bar.</summary>
    public float barSpeed = 1;

    [State] private Slider? bar;
    [State] private float barValue;

    public void SetData(UIDamageInfo info)
    {
        icon.SetData(info.Damage.Hero);
        // A side that dealt nothing would give 0 / 0, hence the test. With 250 of 1000 the share
        // is 0.25 and the label reads "250 (25.00%)".
        barValue = info.TotleDamage > 0 ? info.Damage.Damage / info.TotleDamage : 0;
        labDamage.Value = FormattableString.Invariant($"{MathF.Round(info.Damage.Damage):#,0} ({barValue:0.00%})");
        sldBarGreen.Host.Active = info.isMine;
        sldBarRed.Host.Active = !info.isMine;
        bar = info.isMine ? sldBarGreen : sldBarRed;
        bar.Value = 0;
    }

    /// <summary>
    /// Nothing moves until SetData has chosen a bar. At a barSpeed of 1, a share of 0.25 is reached
    /// after a quarter of a second.
    /// </summary>
    protected override void OnFrame() => bar?.Value = Smoothing.Towards(bar.Value, barValue, Clock.RealDelta / barSpeed);
}
