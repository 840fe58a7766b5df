/*
 * Tells a car's ordinary running from its burst.
 */
#pragma once

enum class RunningMode { Normal, Burst };
