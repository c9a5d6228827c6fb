/*
 * Holds one mail and fetches its text and goods on demand. The constructor takes the listed
 * fields, GetContent fetches the details once, and GetAttachment claims the goods, which needs the
 * content to be there first. Both report reading through Client.Mailbox.MarkRead, which keeps the
 * count of new mail in step with IsRead. MailGoods.TakeIn books claimed goods into the bag and the
 * equipment.
 */
namespace GameClient;

using NorPlugin.Data.Json;

public class Mail
{
    public int ID { get; }
    public string Title { get; }
    public string Sender { get; }
    public SpriteData? Icon { get; }
    public DateTime SendTime { get; }

    /// <summary>Once read, it is listed no more.</summary>
    public bool AutoDestroy { get; }

    /// <summary>One with attachments is read only when they are claimed.</summary>
    public bool IsRead { get; internal set; }

    /// <summary>Null until it has been opened.</summary>
    public string? Content { get; private set; }
    public List<RewardItemInfo> Attachment { get; private set; } = [];
    public List<EquipInfo> EquipAttach { get; private set; } = [];

    /// <summary>
    /// Turns false once the mail is read, though the attachment lists stay filled.
    /// </summary>
    public bool CanClaim => !IsRead && Attachment.Count + EquipAttach.Count > 0;

    public Mail(JObject json)
    {
        ID = json["ID"].AsInt();
        Title = json["Title"].AsString();
        Sender = json["Sender"].AsString();
        // Null when the mail names no icon; the list row then picks a picture by the read state.
        Icon = json["IconID"].GetInt() is { } icon ? Client.Icon.Item(icon) : null;
        SendTime = json["SendTime"].AsLong().ToDateTime();
        AutoDestroy = json["AutoDestroy"].AsBool();
        IsRead = json["IsRead"].OptBool();
        ReadAttachments(json["Attachment"], json["EquipAttach"]);
    }

    private void ReadAttachments(JToken items, JToken pieces)
    {
        Attachment = RewardItemInfo.ListOf(items);
        EquipAttach = pieces.OptArray().ToList(piece => new EquipInfo(piece.AsObject(), 1));
    }

    public void GetContent(Action<bool>? onDone)
    {
        // The details are requested only once; later calls answer at once.
        if (Content is not null)
        {
            onDone?.Invoke(true);
            return;
        }
        Client.DataPack.Request("Mail", "GetMailDetail", [ID], reply =>
        {
            // A missing text becomes empty, not null, since null would mean unopened and cause
            // another request.
            Content = reply[0].GetString() ?? "";
            ReadAttachments(reply[1], reply[2]);
            // Must follow ReadAttachments, which CanClaim depends on. A mail without goods is read
            // by opening it, while one with goods waits for GetAttachment.
            if (!CanClaim) Client.Mailbox.MarkRead(this);
        }, onDone);
    }

    public void GetAttachment(Action<bool, MailGoods?>? onDone)
    {
        // Unopened, already read or empty mail is refused without a request.
        if (Content is null || !CanClaim)
        {
            onDone?.Invoke(false, null);
            return;
        }
        Client.DataPack.RequestValue("Mail", "GetAttachment", [ID], reply =>
        {
            Client.Mailbox.MarkRead(this);
            // The lines are copied, so what TakeIn does with them doesn't touch the mail's own
            // attachments.
            return MailGoods.TakeIn(Attachment.ConvertAll(line => new RewardItemInfo(line)), reply[0], reply[1]);
        }, onDone);
    }
}

/// <summary>What a claim has brought.</summary>
public sealed record MailGoods(List<RewardItemInfo> Lines, List<EquipInfo> Equips)
{
    /// <summary>
    /// Books the item amounts for the lines and adds each piece to the equipment. Pieces come as
    /// arrays here, unlike the objects in a mail's details.
    /// </summary>
    internal static MailGoods TakeIn(List<RewardItemInfo> lines, JToken amounts, JToken pieces)
    {
        Client.Bag.ApplyItemAmount(amounts.GetArray(), lines);
        var equips = pieces.OptArray().ToList(piece => new EquipInfo(piece.AsArray()));
        equips.ForEach(Client.Equip.AddInfo);
        return new(lines, equips);
    }
}
