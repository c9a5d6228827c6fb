namespace GameClient;

using Engine;
using NorPlugin.Data.Json;
using NorPlugin.Http;

/// <summary>What the device's payment service reports.</summary>
public enum OrderResultCode { None, NotSupport, OrderInitSuccess, OrderInitFailed, OrderSuccess, OrderFailed, ShowWaiting, CloseWaiting }

/// <summary>
/// Has orders paid by the device, by cash tickets or by a card, and watches them until their outcome is known. The
/// backend is asked for all of them every few seconds, since a device may never answer.
/// </summary>
public class SDKPay : Component, IPayPlugin
{
    /// <summary>Seconds of server time after which nobody waits for an order any more.</summary>
    public int maxQueryTime = 200;

    /// <summary>Seconds of real time between two questions to the backend.</summary>
    public float deltaQueryTime = 3;

    private readonly Dictionary<string, PayOrderReq> orderReqList = [];

    /// <summary>The one that the device was last asked to have paid. Its answers name no order.</summary>
    [State] private PayOrderReq? currentReq;
    [State] private float markTime;
    [State] private bool isChecking;

    public bool IsPaying => false;

    protected override void OnStarted() => SDKManager.SetOrderCallback(this, nameof(_IAPCallback));

    public void Pay(PayOrderReq req, PayStruct type, Action<bool>? onDone)
    {
        req.Callback = onDone;
        orderReqList[req.CpOrderID] = req;
        switch (type)
        {
            case { Type: PayType.Normal } when Client.Bag.CheckCashTicket((int)req.Price):
                Client.IAP.ConsumeCashTicket(req.CpOrderID, req.SetResult);
                break;
            case { Type: PayType.Normal }:
                SDK_Pay(req);
                break;
            case RechargePay card:
                Client.IAP.RechargeCardCost(card.info, req.CpOrderID, req.SetResult);
                break;
            case { Type: PayType.RechargeCard }:
                orderReqList.Remove(req.CpOrderID);
                onDone?.Invoke(false);
                break;
        }
    }

    private void SDK_Pay(PayOrderReq req)
    {
        if (!Client.Config.IsOrderEnable)
        {
            req.SetResult(false);
            return;
        }
        currentReq = req;
        SDKManager.Order(GetPayInfo(req));
    }

    private static JObject GetPayInfo(PayOrderReq req)
    {
        var (me, server) = (Client.Me, Client.Network.NowServer);
        return new JObject
        {
            ["CpOrder_Id"] = req.CpOrderID,
            ["Order_Ext"] = $"{req.Ext}",
            ["Product_Id"] = $"{req.Data.ID}",
            ["Product_Name"] = req.Data.Name,
            ["Product_Desc"] = req.Data.Description,
            ["Product_Price"] = FormattableString.Invariant($"{req.Price}"),
            ["Product_Count"] = $"{req.Count}",
            ["Server_Id"] = server?.UUID,
            ["Server_Name"] = server?.Name,
            ["Open_Id"] = Client.Login.Info.OpenUID,
            ["Role_Id"] = me.PlayerID,
            ["Role_Name"] = me.GetNickName(),
            ["Role_Level"] = $"{me.Level.NowLevel}",
            ["Role_Balance"] = $"{me.Gem.Amount}",
            ["Role_VIP"] = $"{me.VIPLevel}",
            ["Role_Guild"] = me.Guild?.Name ?? "null",
            ["Role_Power"] = me.GetTotalBattlePower(),
            ["Role_CreateTime"] = me.CreateAt,
            ["SelfPay"] = $"{Client.FuncMgr.FuncConfig["SelfPay"].OptBool(true)}",
        };
    }

    public string GetPaidOrder() => SDKManager.IsSupport("GetPaidOrder") ? SDKManager.GetPaidOrder() : "";

    public void ConsumeOrder(JObject result)
    {
        if (SDKManager.IsSupport("ConsumeOrder")) SDKManager.ConsumeOrder(result);
    }

    public void ResetState()
    {
        currentReq = null;
        orderReqList.Clear();
    }

    /// <summary>The device's payment service answers here.</summary>
    public void _IAPCallback(string msg)
    {
        var reply = JObject.OptParse(msg, null);
        if (reply is null) return;
        var code = reply["code"].OptEnum(OrderResultCode.None);
        // What comes with it can be the receipt, so it isn't logged.
        if (Client.Config.IsLogEnable) Log.Info("_IAPCallback code=" + code);
        if (code is OrderResultCode.OrderSuccess or OrderResultCode.OrderFailed) PayCallback(code == OrderResultCode.OrderSuccess);
    }

    public void PayCallback(bool success) => currentReq?.SetResult(success);

    protected override void OnFrame()
    {
        if (isChecking) return;
        CheckOrderReqList();
        if (markTime < deltaQueryTime)
        {
            markTime += Clock.RealDelta;
            return;
        }
        markTime = 0;
        if (orderReqList.Count > 0) CheckOrders();
    }

    /// <summary>Hands finished orders back to their payers.</summary>
    private void CheckOrderReqList()
    {
        if (orderReqList.Count == 0) return;
        var now = Client.System.NowTimeStamp;
        foreach (var req in orderReqList.Values.ToArray())
        {
            if (!req.HasBack && req.CreateTime + maxQueryTime >= now) continue;
            // Removed first: a payer that raises must not be called again. One that logs out takes the others with it.
            if (orderReqList.Remove(req.CpOrderID) && req.HasBack) req.InvokeCallback();
        }
    }

    /// <summary>Asks the backend which of the waiting orders are paid.</summary>
    private void CheckOrders()
    {
        var asked = orderReqList.Values.ToArray();
        var form = new WebForm();
        form.AddField("orders", JArray.From(asked, req => req.CpOrderID).ToString());
        if (Client.Config.IsLogEnable) Log.Info("[Client] CheckOrderList URL=" + Client.Config.OrderURL);
        isChecking = true;
        HttpManager.SimplePost(Client.Config.OrderURL, form, (error, www) =>
        {
            isChecking = false;
            if (!string.IsNullOrEmpty(error))
            {
                Log.Error(error);
                return;
            }
            if (Client.Config.IsLogEnable) Log.Info("[Client] CheckOrderList: " + www.Text);
            if (JObject.OptParse(www.Text, null) is { } reply) TakeAnswer(asked, reply);
        });
    }

    private void TakeAnswer(PayOrderReq[] asked, JObject reply)
    {
        foreach (var req in asked)
        {
            var state = reply[req.CpOrderID];
            // "Not yet" takes nothing back that somebody else has reported meanwhile.
            if (state.OptInt() == 1) req.SetResult(true);
            else if (!state.IsValid && !req.HasBack) orderReqList.Remove(req.CpOrderID);
        }
    }
}
