/*
 * An empty class that HookRewardDialog.Show takes as its first argument.
 */
namespace GameClient;

public class HookReward;
